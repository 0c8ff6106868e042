import { formatDateTime } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import type { TaxMode } from '@/core/session/types';
import {
  groupByTicketPriority,
  splitOptionsByPriority,
} from '@/domain/kitchen/routing/kitchenUnits';
import type { PrintedOrder } from '@/domain/orders/printedOrder';
import type { ServerAmount } from '@/domain/orders/types';
import { orderPrintQr } from './orderCode';
import { countedOption, itemName, labelledOption } from './printedNames';
import { type ReceiptLayout, resolveReceiptLayout } from './receiptLayout';

export const DEFAULT_RECEIPT_FOOTER = 'Gracias por su compra';

/**
 * A receipt ready to print: it also travels as a print job, so it needs nothing else. Amounts are
 * decimal text.
 */
export type ReceiptModel = {
  businessName: string;
  branchName: string | null;
  cashierName: string | null;
  tableLabel: string | null;
  /** Null until the server has numbered the order. */
  orderNumber: number | null;
  orderName: string | null;
  issuedAt: string;
  /** Print jobs of other senders may lack it, and the layout. */
  issuedAtLabel?: string;
  lines: ReceiptLine[];
  subtotal: string;
  discountTotal: string;
  taxTotal: string;
  depositTotal: string;
  total: string;
  taxModeSnapshot: TaxMode | null;
  hidePrices?: true;
  diningMode: string | null;
  payments: ReceiptPayment[];
  change: string | null;
  footer: string;
  logoUrl: string | null;
  qrToken: string;
  layout?: ReceiptLayout;
};

export type ReceiptLine = {
  name: string;
  quantity: number;
  unitPrice: string;
  lineTotal: string;
  /** A new priority group starts here. */
  groupBreakBefore?: true;
  options?: string[];
};

export type ReceiptPayment = { method: string; amount: string };

/** What a receipt says beyond its order. */
export type ReceiptMeta = {
  businessName: string;
  branchName?: string | null;
  cashierName?: string | null;
  tableLabel?: string | null;
  payments?: ReceiptPayment[];
  change?: string | null;
  footer?: string | null;
  logoUrl?: string | null;
  /** As the branch stored it. */
  layoutConfig?: unknown;
  showTaxLine?: boolean | null;
  hidePrices?: boolean;
};

export const formatReceipt = (order: PrintedOrder, meta: ReceiptMeta): ReceiptModel => ({
  businessName: meta.businessName,
  branchName: meta.branchName ?? null,
  cashierName: meta.cashierName ?? null,
  tableLabel: meta.tableLabel ?? null,
  orderNumber: order.orderNumber,
  orderName: order.orderName,
  issuedAt: order.createdAt,
  issuedAtLabel: formatDateTime(order.createdAt),
  lines: receiptLines(order.items, meta.hidePrices ? countedOption : pricedOptionName),
  subtotal: amountText(order.subtotal),
  discountTotal: amountText(order.discountTotal),
  taxTotal: amountText(order.taxTotal),
  depositTotal: amountText(order.depositTotal),
  total: amountText(order.total),
  taxModeSnapshot: order.taxModeSnapshot ?? null,
  ...(meta.hidePrices && { hidePrices: true }),
  diningMode: order.diningMode ?? null,
  payments: meta.payments ?? [],
  change: meta.change ?? null,
  footer: meta.footer ?? DEFAULT_RECEIPT_FOOTER,
  logoUrl: meta.logoUrl ?? null,
  qrToken: orderPrintQr(order),
  layout: resolveReceiptLayout(meta.layoutConfig, { fallbackShowTaxLine: meta.showTaxLine }),
});

/** Options with a line of their own stay under their dish: the customer checks dish by dish. */
const receiptLines = (
  items: PrintedOrder['items'],
  inlineName: (option: Option) => string,
): ReceiptLine[] =>
  groupByTicketPriority(items).flatMap(({ item, groupBreakBefore }) => {
    const { inline, promoted } = splitOptionsByPriority(item.options);
    return [
      {
        name: itemName(item),
        ...pricesOf(item),
        ...(groupBreakBefore && { groupBreakBefore }),
        options: inline.map(inlineName),
      },
      ...promoted.map((option) => ({ name: labelledOption(option), ...pricesOf(option) })),
    ];
  });

type Option = PrintedOrder['items'][number]['options'][number];

const pricedOptionName = (option: Option) =>
  Number(option.lineTotal) > 0
    ? `${countedOption(option)} (${formatCLP(option.lineTotal)})`
    : countedOption(option);

const pricesOf = ({
  quantity,
  unitPrice,
  lineTotal,
}: Pick<Option, 'quantity' | 'unitPrice' | 'lineTotal'>) => ({
  quantity,
  unitPrice: amountText(unitPrice),
  lineTotal: amountText(lineTotal),
});

const amountText = (amount: ServerAmount | null | undefined) => String(amount ?? 0);
