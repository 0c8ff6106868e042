import { formatCLP, toDecimal } from '@/core/money/money';
import { randomId } from '@/core/offline-ids/offlineIds';
import { fetchOrderToPay, orderPath } from '@/domain/orders/ordersApi';
import { pricedInTime } from '../../discounts/pricedInTime';
import { AlreadyPaid } from '../../payments/AlreadyPaid';
import { offlineIdOf } from '../../payments/ownPayments';
import { fetchPayments } from '../../payments/paymentQueries';
import { detailsOf } from '../../payments/tender/paymentDetails';
import type { OrderPayment, Taker } from '../../payments/types';
import { unheardPaymentOf } from '../../payments/unheardPayments';
import { unheardChargeFor } from '../../payments/unheardTables';
import { send } from '../../requests/send';
import { findPayment, isSettled } from '../../requests/serverRecords';
import { leavesDoubt } from '../offline/needService';
import { isColleagues, isUnderWay, leaveWhileUnderWay } from '../payment/colleaguesPayment';
import { paymentOf } from '../payment/paymentOf';
import { removeSurcharge, type Tender } from '../payment/payOrder';
import type { Pay } from '../payment/processPayment';
import { isSameSum, OtherTotal } from '../payment/refuseOtherTotal';
import { settleAccountCards } from '../payment/settleGiftCard';
import { type Bill, readBill, whatIsCharged } from '../payment/whatIsCharged';
import { noteSale } from '../sale-record/noteSale';
import { type AccountSale, NOTHING_SENT } from '../sale-record/types';
import {
  type FoundPayment,
  findBegunPart,
  findBegunPayment,
  findTablePayment,
} from './findBegunPayment';

/*
 * An account is a sale that has its order already: it is read where a cart is sent, and then paid like one.
 * So is a part of a divided bill.
 */

type OpenedAccount = {
  orderId: string;
  /** What the screen shows before anybody has asked the server. */
  due: number;
  /** When only this part of it is charged. */
  splitId: string | null;
  /** Who took its order. */
  waiterId: string | null;
};

/** The record of one opening of its sheet. */
export const accountSale = (opened: OpenedAccount): AccountSale => ({
  ...NOTHING_SENT,
  ...opened,
  isAccount: true,
  cartId: randomId(),
  tenantId: null,
  lines: [],
});

/** Somebody has added or removed something, or has charged a part of it. */
export class AccountChanged extends OtherTotal {
  constructor(base: number, paidMeanwhile: number) {
    const change =
      paidMeanwhile > 0
        ? `: entró otro pago de ${formatCLP(paidMeanwhile)}`
        : ' (se agregó o quitó algo)';
    super(`La cuenta cambió${change}. Revisá el nuevo total y volvé a cobrar.`, {
      base,
      surcharge: 0,
    });
  }
}

/** A payment that was created and never completed: the guest may have paid it. */
export type BegunPayment = {
  payment: OrderPayment;
  /** It pays all that is due, and can be nobody else's, so that the next press can complete it. */
  isWhole: boolean;
  /** It was to pay for the whole table. */
  isOfTable?: boolean;
  /** A colleague has begun it while this account was open here: both may have been given money. */
  isOfMeanwhile?: boolean;
  /** What to do where the service takes no other payment. */
  advice?: string;
  /** Has its money in a till of their own, unless whoever charges the account now has it. */
  colleague: Taker | null;
};

/** What is due when the sheet opens. Nobody has to agree to that yet. */
export async function readAccount(sale: AccountSale) {
  const read = async () => {
    const bill = await readUntouched(sale);
    const found = bill ? undefined : await readBegun(sale);
    return { ...(await readDue(sale, bill)), found };
  };
  const { found, orderName = null, ...account } = await pricedInTime(read()).catch(tellIfOwn);
  noteSale(sale, 'accountRead', account);
  const { due, paidBefore } = account;
  if (!found || isUnderWay(found.payment)) {
    const ofTable = sale.splitId === null && (await findTablePayment(sale.orderId, paidBefore));
    const begun: BegunPayment | null = ofTable
      ? { ...ofTable, isWhole: false, isOfTable: true }
      : null;
    return { due, paidBefore, orderName, begun };
  }
  return { due, paidBefore, orderName, begun: takeUp(sale, found, due) };
}

/** The order is paid. Whoever did that from here, before the app was closed, has nothing to give back. */
async function tellIfOwn(failure: unknown): Promise<never> {
  if (!(failure instanceof AlreadyPaid)) throw failure;
  const { items } = await fetchPayments(failure.order.id).catch(() => ({ items: [] }));
  const paid = items.filter(isSettled);
  const isOwn = paid.length > 0 && paid.every(({ id }) => offlineIdOf(id));
  throw isOwn ? new AlreadyPaid(failure.order, failure.isPart, 'here') : failure;
}

/** What pays all that is due is what the next press goes on with. */
function takeUp(sale: AccountSale, found: FoundPayment, due: number): BegunPayment {
  const { payment, isOnlyOne = true, isOfMeanwhile, colleague = null } = found;
  const amount = Number(payment.amount);
  // More than that is due once its surcharge is back on the order.
  const isWhole = isOnlyOne && (amount > due || isSameSum(amount, due));
  if (isWhole && !sale.payment) {
    const { id: paymentId, paymentMethodId: methodId, tip } = payment;
    const begun = { ...detailsOf(payment), methodId, amount, tip: Number(tip ?? 0) };
    const mayCostExtra = sale.splitId === null;
    const known = found.unheard ?? { ...paymentOf(sale, begun), paymentId };
    noteSale(sale, 'paymentFound', known, mayCostExtra);
  }
  return { payment, isWhole, isOfMeanwhile, colleague };
}

/** What was begun and nobody here has been told of. What a colleague is charging right now is left to them. */
async function findUntold(
  sale: AccountSale,
  told: OrderPayment | undefined,
): Promise<FoundPayment | undefined> {
  const found = sale.payment ? undefined : await readBegun(sale);
  if (!found || found.payment.id === told?.id) return undefined;
  if (!wasOpenBefore(sale) || found.unheard) return found;
  // Guests who share a bill in equal parts may pay at the same time.
  if (found.isOnlyOne === false) return undefined;
  return { ...found, isOfMeanwhile: leaveWhileUnderWay(found.payment) };
}

/** Otherwise the sheet has opened while the service was silent, and nobody knows what was begun before. */
const wasOpenBefore = ({ hasExtras }: AccountSale) => hasExtras;

const readBegun = ({ orderId, splitId }: AccountSale) =>
  splitId === null ? findBegunPayment(orderId) : findBegunPart(orderId, splitId);

/**
 * The bill, unless a payment was begun: what a card has given for it is taken first, and changes it. Read
 * together with the payments, so that people wait for one answer.
 */
async function readUntouched(
  { orderId, splitId, payment }: AccountSale,
  readOrder?: typeof fetchOrderToPay,
) {
  if (payment || unheardPaymentOf(splitId ?? orderId)) return undefined;
  const [{ items }, bill] = await Promise.all([
    fetchPayments(orderId),
    readBill(orderId, readOrder),
  ]);
  return items.some(({ status }) => status === 'PENDING') ? undefined : bill;
}

/** What was in sight when somebody pressed. */
type OnScreen = {
  /** What is due, without surcharge and tip. */
  base: number;
  /** Somebody may have paid with it already. */
  told: OrderPayment | undefined;
};

/**
 * Before each charge: whether an earlier payment has arrived, and else what is left to pay. Answers what people have
 * to hear of first.
 */
export async function prepareAccount(
  sale: AccountSale,
  { base, told, ...tender }: OnScreen & Pick<Tender, 'methodId' | 'amount' | 'tip'>,
  pay: Pay,
): Promise<BegunPayment | null> {
  const { orderId, isPaid } = sale;
  if (isPaid) return null;
  const bill = await readUntouched(sale, fetchOrderToPay);
  if (!bill) {
    if (sale.payment) await settleAccountCards(orderId);
    const found = await findUntold(sale, told);
    const untold = found && takeUp(sale, found, base);
    if (untold && (wasOpenBefore(sale) || !isBegunWith(untold, tender))) return untold;
    // Once a colleague has finished their own, they have its money.
    const { payment } = sale;
    if (payment && !isColleagues(sale, payment) && (await isPaymentIn(sale))) {
      // It may be a colleague's that looks the same. Sent again, the server tells whose it is.
      await pay({ orderId, dto: payment, isRetried: true });
      noteSale(sale, 'paid');
      return null;
    }
  }
  await refuseOtherDue(sale, base, bill ?? (await readBill(orderId, fetchOrderToPay)));
  return null;
}

/**
 * Before an account is charged with several tenders: whether an earlier payment has arrived. Their parts tell later on
 * what belongs to this total.
 */
export async function prepareParts(sale: AccountSale, { base, told }: OnScreen) {
  const bill = await readUntouched(sale, fetchOrderToPay);
  const untold = bill ? undefined : await findUntold(sale, told);
  if (!untold && !sale.hasSurcharge) {
    await refuseOtherDue(sale, base, bill ?? (await readBill(sale.orderId, fetchOrderToPay)));
  }
  return untold?.payment;
}

function isBegunWith(
  { isWhole, payment }: BegunPayment,
  { methodId, amount, tip }: Pick<Tender, 'methodId' | 'amount' | 'tip'>,
) {
  const given = Number(payment.amount) + Number(payment.tip ?? 0);
  return isWhole && payment.paymentMethodId === methodId && isSameSum(given, amount + tip);
}

/**
 * For a sheet that is open while others work at its account. Whoever has sent a payment hears first what came of that,
 * by pressing again.
 */
export async function lookAgain(sale: AccountSale, shownBase: number) {
  const hasSent = () => sale.isPaid || sale.paymentOfflineId !== null;
  if (hasSent()) return;
  await refuseOtherDue(sale, shownBase).catch((failure: unknown) => {
    // Somebody may have pressed meanwhile, and what has arrived be theirs.
    if (!hasSent()) return tellIfOwn(failure);
  });
}

/**
 * Stops where somebody has changed what is due without surcharge since the screen showed it. What was known `before`
 * may hold a surcharge.
 */
export async function refuseOtherDue(
  sale: AccountSale,
  shownBase: number,
  bill?: Bill,
  before = sale.due,
) {
  const { paidBefore, hasExtras: wasRead } = sale;
  const account = await readDue({ ...sale, due: before }, bill);
  noteSale(sale, 'accountRead', account);
  // What was known may hold the surcharge of an earlier attempt.
  if ([before, shownBase].some((known) => known !== null && isSameSum(account.due, known))) return;
  const paidMeanwhile = toDecimal(account.paidBefore).minus(paidBefore).toNumber();
  throw new AccountChanged(account.due, wasRead ? paidMeanwhile : 0);
}

/**
 * The service asks for another sum than the button. Before people read that its surcharge is the reason, the account is
 * read without one: a colleague may have added a dish in that very moment.
 */
export async function refuseOtherSurcharge(
  sale: AccountSale,
  shownBase: number,
  problem: OtherTotal,
): Promise<never> {
  await refuseOtherDue(sale, shownBase, undefined, null);
  throw problem;
}

const readDue = (sale: AccountSale, bill?: Bill) => whatIsCharged(sale).readDue(sale, bill);

/** What the order has received can't tell: a colleague may have taken as much. */
async function isPaymentIn({ orderId, payment }: AccountSale): Promise<boolean> {
  const known = payment && (await findPayment(send, orderPath(orderId, 'payments'), payment));
  return known?.isSettled === true;
}

/** For whoever has the guest's money in hand, and no answer. Null for any other failure. */
export function unheardText(sale: AccountSale, failure: unknown): string | null {
  if (!leavesDoubt(failure)) return null;
  const { orderId, splitId, paymentOfflineId, paidBefore } = sale;
  // Also from before the sheet was opened.
  if (paymentOfflineId !== null || unheardPaymentOf(splitId ?? orderId)) return UNHEARD;
  return splitId === null && unheardChargeFor(orderId, paidBefore) ? UNHEARD_OF_TABLE : null;
}

const UNHEARD =
  'No se sabe si el cobro entró. Si el cliente ya pagó, no le pidas otro pago: tocá "Cobrar" de nuevo y se registra una sola vez.';
const UNHEARD_OF_TABLE =
  'No se sabe si entró el cobro de toda la mesa. Si ya pagaron, no les pidas otro pago: en la mesa, tocá "Cobrar todo".';

/** For a sheet that is closed without payment: whoever pays later may choose another tender. */
export async function leaveAccount(sale: AccountSale) {
  const { orderId, standing, hasSentCard, hasSurcharge } = sale;
  if (standing === 'unsent') return;
  // What a card has given counts for the order while that is due.
  if (hasSentCard) await settleAccountCards(orderId).catch(() => undefined);
  if (!hasSurcharge || (await isPaymentIn(sale))) return;
  await removeSurcharge(sale);
}

/** One tender is to pay what several have left. */
export const leaveParts = (sale: AccountSale) => noteSale(sale, 'partsLeft');
