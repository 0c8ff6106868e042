/*
 * Builds a newline-separated text from the title, status, context, one line per item and the
 * formatted total, dropping empty parts so that no blank line is left.
 */
import { formatCLP } from '@/core/money/money';
import { lineTitle, type PreviewedOrder } from './OrderPreviewLines';

type Summary = { title: string; status: string; context: string; order: PreviewedOrder };

/** An order as a message to somebody else. */
export const orderSummaryText = ({ title, status, context, order }: Summary) =>
  [title, status, context, ...order.items.map(lineTitle), formatCLP(order.total)]
    .filter(Boolean)
    .join('\n');
