import { useEffect, useState } from 'react';
import { randomId } from '@/domain/sales/offline-ids/offlineIds';
import { rememberSplit, useBegunSplit } from './begunSplit';
import { createSplitLine, type SplitLine } from './splitLine';

const digitsOf = (text: string) => text.replace(/\D/g, '');

/** The parts that the cashier shares the sale out in. */
export function useSplitLines() {
  const begun = useBegunSplit();
  const [lines, setLines] = useState(() => begun ?? [createSplitLine(randomId())]);
  useEffect(() => rememberSplit(lines), [lines]);

  const change = (id: string, changes: Partial<SplitLine>) =>
    setLines((known) => known.map((line) => (line.id === id ? { ...line, ...changes } : line)));

  return {
    lines,
    addLine: (amount: number) =>
      setLines([...lines, createSplitLine(randomId(), amount > 0 ? digitsOf(String(amount)) : '')]),
    removeLine: (id: string) =>
      setLines((known) => (known.length > 1 ? known.filter((line) => line.id !== id) : known)),
    setAmount: (id: string, text: string) => change(id, { amount: digitsOf(text) }),
    setMethod: (id: string, methodId: string | null) =>
      change(id, { methodId, giftCardCode: undefined }),
    setGiftCardCode: (id: string, giftCardCode: string) => change(id, { giftCardCode }),
    /** Replaces what was known of how far its payment got. */
    noteProgress: (id: string, { sent, isPaid }: Pick<SplitLine, 'sent' | 'isPaid'>) =>
      change(id, { sent, isPaid }),
  };
}

export type SplitLines = ReturnType<typeof useSplitLines>;
