import type { SplitLine } from './types';

type Part = Pick<SplitLine, 'isPaid' | 'sent'>;

/** What the customer is known to have given for a sale that was shared out, with the tips. */
export const paidParts = (parts: readonly Part[]): number =>
  parts.reduce(
    (sum, { isPaid, sent }) => sum + (isPaid && sent ? sent.amount + (sent.tip ?? 0) : 0),
    0,
  );

/** Also of those without an answer: they may have arrived, and nobody should be asked for a tip twice. */
export const sentTips = (parts: readonly Part[]): number =>
  parts.reduce((sum, { sent }) => sum + (sent?.tip ?? 0), 0);
