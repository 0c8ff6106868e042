import { formatCLP } from '@/core/money/money';
import { withDecimalComma } from '@/core/text/withDecimalComma';
import type { ServerAmount } from '@/domain/orders/types';

export const NONE = '—';

/** "1 cajero", "2 cajeros" */
export const counted = (count: number, one: string, many: string) =>
  `${count} ${count === 1 ? one : many}`;

/** There may be nothing to divide by. */
export const percentText = (percent: string | number | null) =>
  percent === null ? NONE : `${withDecimalComma(percent)}%`;

/** Nobody counted: that is no zero. */
export const pesosOrNone = (amount: ServerAmount | null) =>
  amount === null || amount === '' ? NONE : formatCLP(amount);

/** Of a refund or a discount. */
export const reasonText = (reason: string | null) => reason || 'Sin motivo';
