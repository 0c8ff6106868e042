import type { SplitLine } from './types';

type Part = Pick<SplitLine, 'isPaid' | 'sent'>;

/** What the customer is known to have given for a sale that was shared out, with the tips. */
export const paidParts = (parts: readonly Part[]): number =>
  parts.reduce(
    (sum, { isPaid, sent }) => sum + (isPaid && sent ? sent.amount + (sent.tip ?? 0) : 0),
    0,
  );

/** The tips of all parts that were sent: one without an answer may have arrived, and nobody is asked for a tip twice. */
export const sentTips = (parts: readonly Part[]): number =>
  parts.reduce((sum, { sent }) => sum + (sent?.tip ?? 0), 0);
