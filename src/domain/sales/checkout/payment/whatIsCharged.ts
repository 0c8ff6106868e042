import {
  balanceDue,
  isChargeable,
  isClosed,
  isPaid,
  lacksCentavos,
} from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { pricedForCharge } from '../../discounts/pricedForCharge';
import { fetchOrderSplits } from '../../order-splits/fetchOrderSplits';
import { splitChargeAmount } from '../../order-splits/splitChargeAmount';
import { isPending } from '../../order-splits/splitPayments';
import type { OrderSplit } from '../../order-splits/types';
import { AlreadyPaid } from '../../payments/AlreadyPaid';
import { refundedOf } from '../../payments/leftOf';
import { fetchPayments } from '../../payments/paymentQueries';
import { SaleProblem } from '../../SaleProblem';
import type { AccountSale, PlacedSale } from '../sale-record/types';
import { isSameSum } from './refuseOtherTotal';

/**
 * What differs between a cart, an account and a part of a divided bill when somebody pays them. All else is
 * the same: `payOrder` charges them with one tender, and `paySplit` with several.
 */
type WhatIsCharged = {
  /** What a payment's request holds. */
  occasion: 'cart' | 'order' | 'part';
  /**
   * What is left to pay, read before each charge unless the caller has just read the bill. A cart's order is
   * made for the charge, and tells that.
   */
  readDue?: (account: PlacedSale, bill?: Bill) => Promise<AccountDue>;
  /** The last look before the money is taken: a colleague may have charged the same guests. */
  lastLook?: (account: PlacedSale, amount: number) => Promise<void>;
};

export type AccountDue = {
  due: number;
  /** What the order had received by then. */
  paidBefore: number;
  orderName?: string | null;
};

export type Bill = {
  order: PosOrder;
  splits: readonly OrderSplit[];
  /** Where somebody had to look. */
  refunded?: number;
};

export async function readBill(orderId: string, readOrder = fetchOrderById): Promise<Bill> {
  const [order, splits] = await Promise.all([readOrder(orderId), fetchOrderSplits(orderId)]);
  return { order, splits };
}

export class NothingDue extends SaleProblem {}

/** Paid as a whole, it would leave its parts open, as if their guests still owed them. */
export class DividedAccount extends SaleProblem {
  constructor() {
    super('Esta cuenta está dividida: cobrá cada parte por separado.');
  }
}

export const LESS_DUE =
  'Entró otro pago o la cuenta bajó mientras cobrabas. Volvé a cobrar para ver qué falta.';

const CART: WhatIsCharged = { occasion: 'cart' };

const ACCOUNT: Required<WhatIsCharged> = {
  occasion: 'order',
  async readDue({ orderId, hasExtras, due: known }, bill) {
    const { order, splits } = bill ?? (await readBill(orderId));
    const account = { paidBefore: Number(order.amountPaid ?? 0), orderName: order.orderName };
    const due = dueOfOpen(order);
    if (splits.some(isPending)) throw new DividedAccount();
    // It was priced already, and nothing has changed since.
    const isKnown = hasExtras && known !== null && isSameSum(due, known);
    if (isKnown) return { ...account, due };
    const priced = await pricedForCharge(order, splits);
    return { ...account, due: dueOfOpen(priced) };
  },
  async lastLook({ orderId }, amount) {
    const order = await fetchOrderById(orderId);
    const isForCentavos = amount < 1 && lacksCentavos(order);
    if (isPaid(order) && !isForCentavos) throw new AlreadyPaid(order);
    if (balanceDue(order.total, order.amountPaid) < amount) {
      // A colleague may also have taken this surcharge for one that nobody pays.
      throw new SaleProblem(LESS_DUE);
    }
  },
};

const PART: Required<WhatIsCharged> = {
  occasion: 'part',
  async readDue({ orderId, splitId }, bill) {
    const due = await judge(bill ?? (await readBill(orderId)), (now) => dueOfPart(now, splitId));
    return { due, paidBefore: 0 };
  },
  async lastLook({ orderId, splitId }) {
    await judge(await readBill(orderId), (bill) => dueOfPart(bill, splitId));
  },
};

/**
 * A payment of that very moment may be in the order and not yet in its parts, and one of them may have got money back:
 * that is read before anything is refused.
 */
async function judge<Verdict>(bill: Bill, verdictOn: (bill: Bill) => Verdict): Promise<Verdict> {
  try {
    return verdictOn(bill);
  } catch {
    const { id } = bill.order;
    const [splits, { items }] = await Promise.all([fetchOrderSplits(id), fetchPayments(id)]);
    return verdictOn({ ...bill, splits, refunded: refundedOf(items).toNumber() });
  }
}

export function whatIsCharged(sale: AccountSale): Required<WhatIsCharged>;
export function whatIsCharged(sale: PlacedSale): WhatIsCharged;
export function whatIsCharged({ isAccount, splitId }: PlacedSale) {
  if (!isAccount) return CART;
  return splitId === null ? ACCOUNT : PART;
}

/** Whoever has been given money for it reads whether that goes back. */
function dueOfPart({ order, splits, refunded }: Bill, splitId: string | null): number {
  const isPartPaid = splits.some(({ id, status }) => id === splitId && status === 'PAID');
  if (isPartPaid || isPaid(order)) throw new AlreadyPaid(order, isPartPaid);
  return splitChargeAmount(order, splits, splitId, refunded);
}

function dueOfOpen(order: PosOrder): number {
  const { status, total, amountPaid } = order;
  if (isChargeable(status, total, amountPaid)) return balanceDue(total, amountPaid);
  // It may have been from here, before the app was closed over it.
  if (isPaid(order)) throw new AlreadyPaid(order);
  throw new NothingDue(
    isClosed(status)
      ? 'Esta orden se anuló desde otro dispositivo: no hay nada que cobrar. Si recibiste un pago, devolvelo.'
      : 'Con sus descuentos, esta orden queda en $0: no hay nada que cobrar. Cerrala con "Completar venta".',
  );
}
