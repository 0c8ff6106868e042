/*
 * Fills a split form line by line from a list of methods and amounts, and sums what has been paid
 * on it. Lines are matched to parts by position, so repeating a call continues where an earlier
 * one stopped.
 */
import { paymentMethodId } from '#demo/seed/catalog';
import { SAMPLE_CARDS } from '#demo/seed/giftCards';
import type { SplitForm } from '@/features/checkout/split/useSplitEntry';
import type { OpenScreen } from '../openScreen';
import type { Choice } from './Desk';

/** Enters the parts that people pay of a total. */
export async function shareOut<View extends { flow: SplitForm }>(
  screen: OpenScreen<View>,
  total: number,
  parts: NonNullable<Choice['parts']>,
) {
  let left = total;
  // A part without an amount takes all that is left: 10000 shared as 3000 and an open part gives
  // 3000 and 7000.
  for (const [index, [method, most = left]] of parts.entries()) {
    const amount = Math.min(most, left);
    if (amount <= 0) return;
    const { flow } = await screen.now();
    const line =
      flow.lines[index] ?? (await screen.after((now) => now.flow.addLine())).flow.lines.at(-1);
    // A sent line counts with its own amount, not the wished one.
    left -= line?.sent ? Number(line.amount) : amount;
    // What was sent can't be changed any more.
    if (!line || line.sent) continue;
    await screen.after((now) => now.flow.setMethod(line.id, paymentMethodId(method)));
    await screen.after((now) => now.flow.setAmount(line.id, String(amount)));
    if (method === 'Gift card') {
      await screen.after((now) => now.flow.setGiftCardCode(line.id, SAMPLE_CARDS.full));
    }
  }
}

/** With the tips. */
export const paidOf = ({ lines }: SplitForm) =>
  lines
    .flatMap(({ isPaid, sent }) => (isPaid && sent ? [sent] : []))
    .reduce((total, { amount, tip = 0 }) => total + amount + tip, 0);
