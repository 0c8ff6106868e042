import { toDecimal } from '@/core/money/money';
import { type SentWishes, sentWishes } from '@/domain/orders/dishWishes';
import type { PosOrderItemDto } from '@/domain/orders/types';
import type { Paper } from '../kitchen/paperRecord';
import { isStuck, type Obstacle, type QueuedSale, type ShownLine } from '../storage/queuedSale';
import { costOf, hasLostGuests, isUnpaidOrder } from '../why-it-waits/unpaidOrder';
import { toApprove } from './toApprove';

/** What a screen shows of a sale that the server still has to get. */
export type OfflineSale = {
  key: string;
  status: 'pending' | 'failed';
  /** What its queued payments come to; 0 for an open tab. */
  total: number;
  /** Lines of the order, also once that has been sent: the card lists them. */
  itemCount: number;
  createdAt: string;
  error: string | null;
  obstacle?: Obstacle;
  priceChange: QueuedSale['priceChange'];
  /** Where it waits for a manager: what that one agrees to. */
  toApprove?: string;
  parts: { order: boolean; payments: number; adjustments: number };
  /** What was sold. Where its record has no names, the catalogue may know them. */
  lines: readonly SoldLine[];
  /** What was said of all of it. */
  notes?: string;
  customer?: string;
  table?: string;
  /** With the tip. */
  payments: readonly { methodId: string; name?: string; amount: number }[];
  soldBy: QueuedSale['soldBy'];
  /** Whose till gets its money: the seller's, unless somebody has taken it over. */
  owner: QueuedSale['soldBy'];
  tillId?: string;
  branchId?: string;
  /** The server's order, once it is there. */
  orderId?: string;
  /** Where its guests sit who will pay later. */
  tableId?: string;
  drawer: QueuedSale['drawer'];
  cashInTills: QueuedSale['cashInTills'];
  /** Of an order that nobody has paid and the service doesn't have: what its guests will pay. */
  unpaid?: number;
  /** It was turned down, and the service didn't only stumble over it. */
  isRefused: boolean;
  isRepeated: boolean;
  /** Its guests wait in vain, and haven't paid: people have to see to it. */
  isHeldUp: boolean;
  /** What the kitchen has of it all the same, and may have served. */
  paper: Paper;
  /** What was open at its table when it was taken. */
  accountIds: readonly string[];
  /** The business that sold, where the queue knows it. */
  tenantId?: string;
};

type SoldLine = Partial<ShownLine> & SentWishes & Pick<PosOrderItemDto, 'productId' | 'quantity'>;

/** Failed sales first, then the newest. */
export const listOfflineSales = (
  sales: readonly QueuedSale[],
  papers: ReadonlyMap<string, Paper> = new Map(),
): OfflineSale[] =>
  sales
    .map((sale) => ({ ...offlineSaleOf(sale), paper: papers.get(sale.id) ?? 'none' }))
    .sort(byUrgency);

function offlineSaleOf(sale: QueuedSale): Omit<OfflineSale, 'paper'> {
  const { id, order, orderId, payments, adjustments, shown, soldBy, takenBy = soldBy } = sale;
  const { createdAt, error, obstacle, priceChange, branchId, tenantId, drawer, cashInTills } = sale;
  const isOrderQueued = order !== undefined && orderId === undefined;
  const isRefused = error !== null && (!sale.stumbles || isStuck(sale));
  return {
    key: id,
    status: sale.needsDecision ? 'failed' : 'pending',
    total: payments.reduce((sum, { amount }) => sum.plus(amount), toDecimal(0)).toNumber(),
    itemCount: order?.items.length ?? 0,
    createdAt,
    error,
    obstacle,
    priceChange,
    toApprove: toApprove(sale),
    parts: {
      order: isOrderQueued,
      payments: payments.length,
      adjustments: adjustments.length,
    },
    lines: (order?.items ?? []).map(({ productId, quantity, ...dish }, place) => ({
      productId,
      quantity,
      ...sentWishes(dish),
      ...shown?.lines[place],
    })),
    notes: order?.notes,
    customer: shown?.customer ?? order?.orderName,
    table: shown?.table,
    payments: payments.map(({ paymentMethodId: methodId, amount, tip = 0 }) => ({
      methodId,
      name: shown?.tenders?.[methodId],
      amount: toDecimal(amount).plus(tip).toNumber(),
    })),
    soldBy,
    owner: takenBy,
    tillId: order?.sessionId,
    branchId,
    orderId,
    tableId: isUnpaidOrder(sale) && !hasLostGuests(sale) ? order?.tableId : undefined,
    unpaid: isUnpaidOrder(sale) ? costOf(sale) : undefined,
    isRefused,
    isRepeated: sale.isRepeated === true,
    isHeldUp: isUnpaidOrder(sale) && isRefused,
    accountIds: sale.seat?.accountIds ?? [],
    drawer,
    cashInTills,
    tenantId,
  };
}

function byUrgency(a: OfflineSale, b: OfflineSale) {
  if (a.status !== b.status) return a.status === 'failed' ? -1 : 1;
  if (a.createdAt === b.createdAt) return 0;
  return a.createdAt > b.createdAt ? -1 : 1;
}
