import { formatQuantity } from '@/core/text/quantity';

/** What came in and what went out: "+1,5", "-2". */
export const signedQuantity = (delta: string | number) =>
  `${Number(delta) >= 0 ? '+' : ''}${formatQuantity(delta)}`;
