import { formatCLP } from '@/core/money/money';
import { formatQuantity } from '@/core/text/quantity';
import { withDecimalComma } from '@/core/text/withDecimalComma';
import type { ServerAmount } from '@/domain/orders/types';

export const NONE = '—';

type Missing = null | undefined;

const isMissing = (figure: string | number | Missing): figure is Missing | '' =>
  figure === null || figure === undefined || figure === '';

/** There may be nothing to divide by. */
export const percentText = (percent: string | number | Missing) =>
  isMissing(percent) ? NONE : `${withDecimalComma(percent)}%`;

/** What nobody counted, or the service didn't tell, is no zero. */
export const pesosOrNone = (amount: ServerAmount | Missing) =>
  isMissing(amount) ? NONE : formatCLP(amount);

export const countOrNone = (count: number | Missing) =>
  isMissing(count) ? NONE : formatQuantity(count);

/** Of a refund or a discount. */
export const reasonText = (reason: string | null) => reason || 'Sin motivo';
