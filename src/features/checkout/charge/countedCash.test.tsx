/*
 * Checks what becomes of counted cash when the total changes after it was entered. A small footer
 * runs the real checkout and totals hooks, and hands them to the tests through module variables.
 * The first table changes the total on screen, the second lets the app change the points during a
 * charge, and the last test covers a card whose surcharge arrives late. The sale starts at $15.800
 * throughout, which `openFooter` waits for.
 */
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import { BRANCHES } from '#demo/seed/businesses';
import { paymentMethodId } from '#demo/seed/catalog';
import { SAMPLE_MEMBER } from '#demo/seed/loyalty';
import { addLine, cart, newOrders, shift, switches } from '#tests/checkoutShift';
import { PhoneFrame } from '#tests/PhoneFrame';
import { payAsColleague } from '#tests/payAsColleague';
import { queryClient } from '@/core/cache/queryClient';
import { showTotal } from '@/domain/sales/checkout/on-screen/checkoutStore';
import { type PosCheckout, usePosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { branchMethodsQuery } from '@/domain/sales/payments/methods/branchMethodQueries';
import { ChargeFooter } from './components/ChargeFooter';
import { useChargeTotals } from './useChargeTotals';
import { NO_PROMOTION } from './usePromotionPreview';

/**
 * Written anew on each render of `Footer`, so the helpers below reach the latest checkout and not
 * the one from the first render.
 */
let checkout: PosCheckout;
/**
 * Charges with the totals that were on screen at the last render.
 */
let press: () => Promise<boolean>;
/** The service, or the network, changes what comes off. */
let setPromotion: (discount: number) => void;

/**
 * The promotion is a plain state here, marked as read, so a test sets the discount without a
 * service. The footer's own `onCharge` does nothing: charging goes through `press`.
 */
function Footer() {
  const [discount, set] = useState(0);
  setPromotion = set;
  checkout = usePosCheckout();
  const totals = useChargeTotals(checkout, { ...NO_PROMOTION, isRead: true, discount });
  press = () => checkout.checkout(totals.shown);
  return (
    <ChargeFooter
      checkout={checkout}
      totals={totals}
      hasBreakdown={false}
      isPaid={false}
      onCharge={() => undefined}
    />
  );
}

/**
 * Waiting for the button with its sum makes sure that the cart and a payment method are there
 * before a test enters cash.
 */
async function openFooter() {
  render(
    <PhoneFrame>
      <Footer />
    </PhoneFrame>,
    { wrapper: shift.wrapper },
  );
  await screen.findByRole('button', { name: 'Cobrar · $15.800' });
}

const FIELD = 'Monto recibido en efectivo';
/**
 * "Exacto" fills in what is due at that moment, while `type` enters a fixed 15800. The table shows
 * where the two behave differently.
 */
const exact = () => fireEvent.press(screen.getByRole('button', { name: 'Exacto' }));
const type = () => fireEvent.changeText(screen.getByLabelText(FIELD), '15800');
const choose = (method: string) => checkout.selectMethod(paymentMethodId(method));
/**
 * One point is worth 10 pesos here, so a credit of 1000 takes 100 points.
 */
const points = (credit: number) =>
  checkout.setLoyaltyDraft({ intent: { kind: 'POINTS', points: credit / 10 }, credit });
const setDishPrice = (unitPrice: string) =>
  cart().correctPrice(cart().items[0]?.localId ?? '', { unitPrice });

const MISSING = 'Falta el monto recibido';

/** Two sandwiches for $15.800. */
it.each<[string, enter: () => void, changes: (() => void)[], received: string, told: string]>([
  ['typed, and a promotion comes', type, [() => setPromotion(1300)], '15.800', '$1.300'],
  ['exact, and a promotion comes', exact, [() => setPromotion(1300)], '15.800', '$1.300'],
  ['exact, and a new price is lower', exact, [() => setDishPrice('7000.00')], '15.800', '$1.800'],
  ['exact, and a new price is higher', exact, [() => setDishPrice('8900.00')], '15.800', MISSING],
  [
    'exact, and the service asks for more',
    exact,
    [() => showTotal({ base: 16_000, surcharge: 0 }, null)],
    '15.800',
    MISSING,
  ],
  ['typed, and a tip is added', type, [() => checkout.setTip(1000)], '15.800', MISSING],
  ['exact, and a tip is added', exact, [() => checkout.setTip(1000)], '16.800', '$0'],
  ['exact, and points are taken', exact, [() => points(1000)], '14.800', '$0'],
  [
    'exact, and a discount is given',
    exact,
    [() => cart().setDiscount({ mode: 'PERCENT', value: 10, reason: 'Atraso' })],
    '14.220',
    '$0',
  ],
  [
    'exact, and a tip is added once a promotion has left change',
    exact,
    [() => setPromotion(1300), () => checkout.setTip(1000)],
    '15.800',
    '$300',
  ],
  [
    'exact, and a tip is added between a promotion and the end of the network',
    exact,
    [() => setPromotion(1300), () => checkout.setTip(1000), () => setPromotion(0)],
    '15.800',
    MISSING,
  ],
  [
    'exact with a tip, and a promotion comes',
    exact,
    [() => checkout.setTip(1000), () => setPromotion(1300)],
    '16.800',
    '$1.300',
  ],
  [
    'exact, and a promotion comes while a dearer card is chosen',
    exact,
    [() => choose('Crédito'), () => setPromotion(1300), () => choose('Efectivo')],
    '15.800',
    '$1.300',
  ],
  ['typed, and a dish is added', type, [() => addLine('Pisco sour', '4500.00')], '', MISSING],
])('cash is %s', async (_case, enter, changes, received, told) => {
  // Exact cash follows what people change on purpose: a tip of 1000 lifts it to 16.800. It stays
  // put when a promotion or a price moves the total, and the difference shows as change or as
  // missing. Once a promotion of 1300 has left change, a tip no longer lifts it: 15.800 - 1.300 +
  // 1.000 is 15.500, so 15.800 leaves $300. Typed cash stays through a tip, but a new dish empties
  // the field.
  await openFooter();
  enter();
  // Each change gets its own `act`, so the next one meets a footer that has already rendered the
  // last.
  for (const change of changes) act(change);
  expect(screen.getByLabelText(FIELD).props.value).toBe(received);
  screen.getByText(told);
});

function redeem() {
  checkout.setLoyaltyIdentifier(SAMPLE_MEMBER);
  points(1000);
}

/** The service takes points, and stops answering before it has told what is left to pay. */
async function losePoints() {
  // The points come off before "Exacto" is pressed, so the cash counted is 14.800. The lost reads
  // are set up only then, and in such number that retries do not get past them.
  act(redeem);
  exact();
  switches().add({ method: 'GET', path: 'pos-orders/*', lose: 'request', times: 99 });
  await act(press);
}

async function letColleagueTakePart() {
  // The refused payment leaves an order behind, on which the colleague then pays 5000 by debit.
  // The second press meets that order with a part already paid.
  exact();
  switches().add({ method: 'POST', path: 'pos-orders/*/payments', answer: { status: 422 } });
  await act(press);
  for (const order of newOrders()) payAsColleague(order, 'Débito', 5000);
  await act(press);
}

/**
 * Alters the cart without altering its price, so the total is still $15.800 when the sheet is
 * opened again.
 */
const noteAllergy = () => cart().updateNotes('Sin maní');

it.each([
  ['puts points back', losePoints, () => {}, '15.800', '$1.000', /el canje, y lo volvimos a poner/],
  [
    'puts points back on another order',
    losePoints,
    noteAllergy,
    '15.800',
    '$1.000',
    /quedó en \$14\.800/,
  ],
  [
    'takes off the points of another guest',
    letColleagueTakePart,
    redeem,
    '14.800',
    MISSING,
    /sin el canje/,
  ],
] as const)('exact cash stays as it was counted when the app %s', async (...row) => {
  const [, before, change, received, told, why] = row;
  // The trouble is made in a first footer. The switches are then cleared so that the last charge
  // gets through, and the footer is mounted anew as if the sheet had been reopened.
  await openFooter();
  await before();
  switches().clear();
  await act(async () => cleanup());
  await openFooter();
  act(change);
  // Cash is counted against the total before the app steps in. With points put back, 15.800 was
  // counted and 14.800 is due, which leaves $1.000. With points taken off, 14.800 was counted and
  // 15.800 is due, so money is missing.
  exact();
  await act(press);
  expect(screen.getByLabelText(FIELD).props.value).toBe(received);
  screen.getByText(told);
  screen.getByText(why);
});

it('a surcharge that is read late is read by people, too, and another tender is charged at once', async () => {
  await openFooter();
  // A card needs no counted sum, so the button is enabled at once, at 15.800 plus a surcharge of
  // 500.
  act(() => choose('Crédito'));
  const charge = (sum: string) => screen.getByRole('button', { name: `Cobrar · ${sum}` });
  expect(charge('$16.300')).toBeEnabled();
  // Writing to the cache stands in for methods that are read again with a surcharge of 900. The
  // total moves to 16.700, and the button is disabled right after, before anybody can have read
  // the new sum.
  const { queryKey } = branchMethodsQuery(BRANCHES.center);
  await act(async () =>
    queryClient.setQueryData(queryKey, (known) =>
      known?.map((one) => ({ ...one, surchargeValue: '900.00' })),
    ),
  );
  expect(charge('$16.700')).toBeDisabled();
});
