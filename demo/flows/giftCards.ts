/*
 * Issues gift cards and keeps their balance and status, for the card routes as well as for
 * payments and refunds. `cardNamed` looks a code up within the caller's tenant, and
 * `refuseUnusable` has to pass before money moves. `payWithGiftCard` then lowers the balance and
 * `loadCard` raises it, while `cardOf` only finds the card and leaves the loading to its caller.
 * Balances are stored as text with two decimals and computed with Decimal.
 */
import { randomBytes } from 'node:crypto';
import { Decimal } from 'decimal.js';
import { z } from 'zod';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { pageOf } from '../engine/pages';
import { found, Refusal } from '../engine/refusal';
import type { Caller, Flow, Request, Service } from '../engine/service';
import type { GiftCard } from '../records/giftCards';
import type { Payment } from '../records/sales';
import { findIn, put, rowsOf } from '../state';

const issue = z.strictObject({
  initialBalance: z.int().positive(),
  expiresAt: z.iso.datetime().optional(),
});

const view = ({ tenantId, ...card }: GiftCard) => card;

function cardNamed({ state }: Service, { tenant }: Caller, code: string): GiftCard {
  // `newCode` writes capitals and the comparison is exact, so a code typed in small letters would
  // otherwise not be found.
  const wanted = code.toUpperCase();
  const card = findIn(state.giftCards, (one) => one.tenantId === tenant.id && one.code === wanted);
  return found(card, 'la gift card');
}

/**
 * Three groups of four hex digits follow the prefix, each made from two random bytes.
 */
const newCode = () =>
  ['KOVA', ...[0, 1, 2].map(() => randomBytes(2).toString('hex').toUpperCase())].join('-');

function checkRange({ state }: Service, { branchId }: Caller, balance: number): void {
  const settings = state.branches.get(branchId ?? '')?.settings ?? {};
  // A missing, zero or non-numeric setting lifts its limit, and so does a caller without a branch.
  // Both limits are inclusive: with a minimum of 5000 and no maximum, 5000 passes and 4999 is
  // refused.
  const min = Number(settings.giftCardMinIssuanceAmount) || 0;
  const max = Number(settings.giftCardMaxIssuanceAmount) || Number.POSITIVE_INFINITY;
  if (balance >= min && balance <= max) return;
  throw new Refusal(
    400,
    'GIFT_CARD_AMOUNT_OUT_OF_RANGE',
    'El monto está fuera del rango de la sucursal.',
  );
}

/** The service goes on calling such a card active. */
const hasExpired = ({ clock }: Service, { status, expiresAt }: GiftCard) =>
  status === 'EXPIRED' || (expiresAt !== null && expiresAt < clock.iso());

/**
 * A voided card that is also past its date is reported as voided. DEPLETED is not refused, because
 * an empty card may be loaded again; paying with it fails on the balance instead.
 */
function refuseUnusable(service: Service, card: GiftCard): void {
  if (card.status === 'VOID') {
    throw new Refusal(409, 'GIFT_CARD_VOIDED', 'La gift card está anulada.');
  }
  if (hasExpired(service, card)) {
    throw new Refusal(409, 'GIFT_CARD_EXPIRED', 'La gift card venció.');
  }
}

export function needCardCode(giftCardCode: string | undefined): string {
  // An empty code counts as missing.
  if (giftCardCode) return giftCardCode;
  throw new Refusal(400, 'GIFT_CARD_CODE_REQUIRED', 'Falta el código de la gift card.');
}

type CardPayment = { amount: Decimal.Value; tip?: Decimal.Value; giftCardCode?: string };

/** Takes a payment out of the card that it names. */
export function payWithGiftCard(
  service: Service,
  caller: Caller,
  { amount, tip = 0, giftCardCode }: CardPayment,
): void {
  const card = cardNamed(service, caller, needCardCode(giftCardCode));
  refuseUnusable(service, card);
  // The tip comes out of the card too: 10000.00 less 8500 and a tip of 850 leaves 650.00. With
  // 9500 and a tip of 950 it would be -450, which is refused before the card is touched.
  const balance = new Decimal(card.balance).minus(amount).minus(tip);
  if (balance.isNegative()) {
    throw new Refusal(409, 'GIFT_CARD_INSUFFICIENT_BALANCE', 'El saldo no alcanza.');
  }
  // Written straight to the card without a `put`, so it relies on the lookup handing back the
  // stored record.
  card.balance = balance.toFixed(2);
  // Not final: `loadCard` makes the card active again.
  if (balance.isZero()) card.status = 'DEPLETED';
}

/** The card that a payment was taken from, to which its money can go back. */
export function cardOf(service: Service, caller: Caller, { giftCardCode }: Payment): GiftCard {
  if (!giftCardCode) {
    throw new Refusal(400, 'GIFT_CARD_CODE_REQUIRED', 'El pago no se hizo con una gift card.');
  }
  const card = cardNamed(service, caller, giftCardCode);
  // Money can't go back to a card that was voided or has expired in the meantime.
  refuseUnusable(service, card);
  return card;
}

/**
 * Sets ACTIVE whatever the status was, so the caller must have passed `refuseUnusable` first, or a
 * voided card would come back to life. The reload route does so itself, and `cardOf` does it for
 * refunds.
 */
export function loadCard(card: GiftCard, amount: Decimal.Value): void {
  card.balance = new Decimal(card.balance).plus(amount).toFixed(2);
  card.status = 'ACTIVE';
}

export const giftCards: Flow = (api, service) => {
  const named = (c: Request) => cardNamed(service, c.get('caller'), c.req.param('code') ?? '');
  const needList = (c: Request) => need(c.get('caller'), 'GIFT_CARD_ISSUE', 'GIFT_CARD_REDEEM');

  api.get('/gift-cards', (c) => {
    needList(c);
    const cards = rowsOf(service.state.giftCards, c.get('caller').tenant.id);
    const page = pageOf(c, service.settings.listsNewestCardsFirst ? cards.reverse() : cards);
    return c.json({ ...page, items: page.items.map(view) });
  });

  // Has to be registered before `/gift-cards/:code`, which would otherwise take "liability" for a
  // code.
  api.get('/gift-cards/liability', (c) => {
    needList(c);
    // The status alone is not enough, since a card past its date can still be stored as ACTIVE.
    // Cards with 10000.00 and 2500.50 left make 12500.50 owed.
    const active = rowsOf(service.state.giftCards, c.get('caller').tenant.id).filter(
      (card) => card.status === 'ACTIVE' && !hasExpired(service, card),
    );
    const owed = active.reduce((sum, { balance }) => sum.plus(balance), new Decimal(0));
    return c.json({ activeCount: active.length, outstandingBalance: owed.toFixed(2) });
  });

  // Whoever charges a guest has the card before them.
  api.get('/gift-cards/:code', (c) => {
    need(c.get('caller'), 'GIFT_CARD_ISSUE', 'GIFT_CARD_REDEEM', 'POS_CREATE_ORDER');
    return c.json(view(named(c)));
  });

  api.post('/gift-cards', async (c) => {
    const caller = c.get('caller');
    need(caller, 'GIFT_CARD_ISSUE');
    const { initialBalance, expiresAt = null } = await readBody(c, issue);
    checkRange(service, caller, initialBalance);
    // Both balances start equal. Payments and loads change only `balance`, so `initialBalance`
    // keeps what the card was issued for.
    const card: GiftCard = {
      id: newId(),
      tenantId: caller.tenant.id,
      code: newCode(),
      status: 'ACTIVE',
      balance: initialBalance.toFixed(2),
      initialBalance: initialBalance.toFixed(2),
      expiresAt,
      createdAt: service.clock.iso(),
    };
    return c.json(view(put(service.state.giftCards, card)), 201);
  });

  api.post('/gift-cards/:code/reload', async (c) => {
    need(c.get('caller'), 'GIFT_CARD_ISSUE');
    // Unlike the initial balance, this amount may have decimals; `loadCard` rounds the new balance
    // to two.
    const { amount } = await readBody(c, z.strictObject({ amount: z.number().positive() }));
    const card = named(c);
    refuseUnusable(service, card);
    loadCard(card, amount);
    return c.json(view(card));
  });

  api.post('/gift-cards/:code/void', async (c) => {
    need(c.get('caller'), 'GIFT_CARD_VOID');
    await readBody(c, z.strictObject({ reason: z.string().optional() }));
    const card = named(c);
    // The balance stays on the card as it was. Voiding twice succeeds and changes nothing, and a
    // reload can't undo it, since `refuseUnusable` stops it first.
    card.status = 'VOID';
    return c.json(view(card));
  });
};
