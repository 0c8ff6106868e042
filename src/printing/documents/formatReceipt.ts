import { formatDateTime } from '@/core/dates/dates';
import { toDecimal } from '@/core/money/money';
import type { TaxMode } from '@/core/session/types';
import { balanceDue, isClosed } from '@/domain/orders/orderActions';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { OrderStatus, ServerAmount } from '@/domain/orders/types';
import type { Whole } from '@/domain/orders/Whole';
import { orderPrintQr } from './orderCode';
import { type ReceiptLayout, resolveReceiptLayout } from './receiptLayout';
import { type ReceiptLine, receiptLines } from './receiptLines';

export const DEFAULT_RECEIPT_FOOTER = 'Gracias por su compra';

/**
 * A receipt ready to print: it also travels as a print job, so it needs nothing else. Amounts are
 * decimal text.
 */
export type ReceiptModel = {
  businessName: string;
  branchName: string | null;
  /** Why this is no proof of a sale, or nothing to pay. */
  notice?: string;
  cashierName: string | null;
  tableLabel: string | null;
  /** Null until the server has numbered the order. */
  orderNumber: number | null;
  orderName: string | null;
  issuedAt: string;
  /** Print jobs of other senders may lack it, and the layout. */
  issuedAtLabel?: string;
  /** Missing while it is owed. Papers that come out well after it say so. */
  paidAt?: string;
  lines: ReceiptLine[];
  subtotal: string;
  discountTotal: string;
  taxTotal: string;
  depositTotal: string;
  total: string;
  /** Only while the rest is still owed. */
  amountPaid?: string;
  /** What its table owes, when that is more than this order. */
  tableDue?: string;
  taxModeSnapshot: TaxMode | null;
  hidePrices?: true;
  diningMode: string | null;
  /** Only when there is one. It is no part of the total. */
  tipTotal?: string;
  payments: ReceiptPayment[];
  change: string | null;
  footer: string;
  logoUrl: string | null;
  qrToken: string;
  layout?: ReceiptLayout;
};

export type ReceiptPayment = { method: string; amount: string };

/** What a receipt says beyond its order. */
export type ReceiptMeta = {
  businessName: string;
  branchName?: string | null;
  cashierName?: string | null;
  tableLabel?: string | null;
  payments?: ReceiptPayment[];
  tipTotal?: string;
  change?: string | null;
  /** When the last of them was made. */
  paidAt?: string;
  footer?: string | null;
  /** What the other orders of its table owe. */
  othersDue?: number;
  /** The footer says that it isn't paid yet. */
  isBill?: boolean;
  logoUrl?: string | null;
  /** As the branch stored it. */
  layoutConfig?: unknown;
  showTaxLine?: boolean | null;
  hidePrices?: boolean;
};

/** Without a notice, the receipt of an order that was called off could pass for that of a sale. */
const CALLED_OFF: Partial<Record<OrderStatus, string>> = {
  CANCELLED: 'CANCELADA',
  VOIDED: 'ANULADA',
  REFUNDED: 'REEMBOLSADA',
};

export const formatReceipt = (order: PrintedOrder, meta: ReceiptMeta): Whole<ReceiptModel> => ({
  businessName: meta.businessName,
  branchName: meta.branchName ?? null,
  notice: noticeOf(order, meta),
  cashierName: meta.cashierName ?? null,
  tableLabel: meta.tableLabel ?? null,
  orderNumber: order.orderNumber,
  orderName: order.orderName,
  issuedAt: order.createdAt,
  issuedAtLabel: formatDateTime(order.createdAt),
  // Where nobody knows when it was paid: not later than its last change.
  paidAt: isOwed(order) ? undefined : (meta.paidAt ?? order.updatedAt ?? order.createdAt),
  lines: receiptLines(order.items, meta.hidePrices),
  subtotal: amountText(order.subtotal),
  discountTotal: amountText(order.discountTotal),
  taxTotal: amountText(order.taxTotal),
  depositTotal: amountText(order.depositTotal),
  total: amountText(order.total),
  amountPaid: isOwed(order) && Number(order.amountPaid) > 0 ? String(order.amountPaid) : undefined,
  tableDue: isOwed(order) && meta.othersDue ? tableDueOf(order, meta.othersDue) : undefined,
  taxModeSnapshot: order.taxModeSnapshot ?? null,
  hidePrices: meta.hidePrices || undefined,
  diningMode: order.diningMode ?? null,
  tipTotal: Number(meta.tipTotal) > 0 ? meta.tipTotal : undefined,
  payments: meta.payments ?? [],
  change: meta.change ?? null,
  footer: meta.footer ?? DEFAULT_RECEIPT_FOOTER,
  logoUrl: meta.logoUrl ?? null,
  qrToken: orderPrintQr(order),
  layout: resolveReceiptLayout(meta.layoutConfig, { fallbackShowTaxLine: meta.showTaxLine }),
});

function noticeOf(order: PrintedOrder, { isBill }: ReceiptMeta) {
  const calledOff = order.status && CALLED_OFF[order.status];
  if (calledOff) return calledOff;
  if (!isBill) return isOwed(order) ? 'POR PAGAR' : undefined;
  // Its guests would pay once more.
  return Number(order.amountPaid) > 0 && !isOwed(order) ? 'PAGADA' : undefined;
}

/** Nobody knows what was paid of an order that the server doesn't have. */
export const isOwed = ({ status, total, amountPaid }: PrintedOrder) =>
  amountPaid != null && !isClosed(status) && balanceDue(total, amountPaid) >= 1;

const tableDueOf = ({ total, amountPaid }: PrintedOrder, othersDue: number) =>
  toDecimal(balanceDue(total, amountPaid)).plus(othersDue).toFixed(2);

const amountText = (amount: ServerAmount | null | undefined) => String(amount ?? 0);
