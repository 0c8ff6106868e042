import { toDecimal } from '@/core/money/money';
import { derivePaymentOfflineId } from '@/core/offline-ids/offlineIds';
import type { Product } from '@/domain/catalog/products/types';
import { ALREADY_SERVED } from '@/domain/orders/alreadyServed';
import { sentWishes } from '@/domain/orders/dishWishes';
import { FRESH, isStuck, type QueuedSale, type ShownLine } from '../storage/queuedSale';
import type { SaleChange } from '../storage/syncStore';

/*
 * What people can decide about a sale that can't go up as it is. Its money stays what it was.
 */

/** Somebody else answers for its money, in a till of their own. */
export const takenOver =
  (takenBy: NonNullable<QueuedSale['takenBy']>, tillId: string): SaleChange =>
  (sale) => ({
    ...sale,
    ...FRESH,
    takenBy,
    order: sale.order && { ...sale.order, sessionId: tillId },
    drawer: sale.drawer && { ...sale.drawer, tillId },
  });

/** Takes the place of the tenders that the branch has stopped taking. */
export const paidWith =
  (methodId: string, name: string, offeredIds: readonly string[]): SaleChange =>
  (sale) => ({
    ...sale,
    ...FRESH,
    shown: sale.shown && { ...sale.shown, tenders: { ...sale.shown.tenders, [methodId]: name } },
    payments: sale.payments.map((payment) =>
      offeredIds.includes(payment.paymentMethodId)
        ? payment
        : { ...payment, paymentMethodId: methodId },
    ),
  });

/**
 * One of its dishes is sold no more: another product stands for it in the books, at the price that was paid,
 * and its note says what was sold.
 */
export const soldAs =
  (place: number, { id: productId, name }: Pick<Product, 'id' | 'name'>): SaleChange =>
  (sale) => {
    const { order, shown } = sale;
    const sold = order?.items[place];
    if (!order || !sold) return sale;
    const { quantity, unitPrice, notes } = sold;
    const isNoted = notes?.includes(SOLD_WAS);
    const known = [notes, !isNoted && noteOf(shown?.lines[place])].filter(Boolean).join(' · ');
    const wishes = { ...sentWishes(sold), notes: known || undefined };
    const item = { productId, quantity, unitPrice, ...wishes };
    const at = <Entry>(entries: readonly Entry[], entry: Entry) =>
      entries.map((one, index) => (index === place ? entry : one));
    return {
      ...sale,
      ...FRESH,
      order: { ...order, items: at(order.items, item) },
      shown: shown && { ...shown, lines: at(shown.lines, { name }) },
    };
  };

/** Another product stands for one that is sold no more, in every line that sold it. */
export const soldEverywhereAs =
  (productId: string, product: Pick<Product, 'id' | 'name'>): SaleChange =>
  (sale) =>
    (sale.order?.items ?? []).reduce<ReturnType<SaleChange>>(
      (left, item, place) =>
        left && item.productId === productId ? soldAs(place, product)(left) : left,
      sale,
    );

const SOLD_WAS = 'Se vendió: ';

const noteOf = (line?: ShownLine) =>
  line &&
  `${SOLD_WAS}${[line.name, line.weight, line.parts, ...(line.options ?? [])].filter(Boolean).join(', ')}`;

/** The other order of a sale that was first sent as `offlineId`. */
export const bookedAgainAs = (offlineId: string) => derivePaymentOfflineId(offlineId, 'again');

/**
 * Its order takes no money any more, so it gets another one, for what is left to book. The earlier one is
 * cancelled where it is still open.
 */
export const soldAgain: SaleChange = (sale) => {
  const { order, payments, replaced = [], isJoined } = sale;
  if (!order) return sale;
  const { tableId, offlineId: earlierId, ...known } = order;
  const offlineId = bookedAgainAs(earlierId);
  return {
    ...sale,
    ...FRESH,
    order: { ...known, offlineId, notes: ALREADY_SERVED },
    orderId: undefined,
    isJoined: undefined,
    replaced: isJoined
      ? replaced
      : [
          ...replaced,
          { id: earlierId, orderId: sale.orderId, ...(isStuck(sale) && { isStuck: true }) },
        ],
    plainMethodId: undefined,
    nameBefore: undefined,
    adjustments: [],
    total: payments.reduce((sum, { amount }) => sum.plus(amount), toDecimal(0)).toNumber(),
    payments: payments.map(({ paymentId, insteadOf, ...payment }) => ({
      ...payment,
      offlineId: derivePaymentOfflineId(payment.offlineId, 'again'),
    })),
  };
};
