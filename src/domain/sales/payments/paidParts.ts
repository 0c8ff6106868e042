import type { SplitLine } from './types';

/** What the customer is known to have given for a sale that was shared out, with the tips. */
export const paidParts = (parts: readonly Pick<SplitLine, 'isPaid' | 'sent'>[]): number =>
  parts.reduce(
    (sum, { isPaid, sent }) => sum + (isPaid && sent ? sent.amount + (sent.tip ?? 0) : 0),
    0,
  );
