import { useState } from 'react';
import { randomId } from '@/domain/sales/offline-ids/offlineIds';
import type { SplitLine } from '@/domain/sales/payments/types';
import { createSplitLine } from './splitLine';

const digitsOf = (text: string) => text.replace(/\D/g, '');

export type BegunSplit = {
  /** Once some of the money was sent, what has become of each part. */
  begun: readonly SplitLine[] | null;
  /** Shares out anew what of it is still to be paid. */
  changeBegun: (lines: readonly SplitLine[]) => void;
};

/** The parts that the cashier shares the sale out in. The first one has what was typed before. */
export function useSplitLines(
  { begun, changeBegun }: BegunSplit,
  reference: string,
  onChange: () => void,
) {
  const [entered, setEntered] = useState(
    () => begun ?? [{ ...createSplitLine(randomId()), reference }],
  );
  // What has become of a part is known with the sale, and ends with it.
  const lines: readonly SplitLine[] =
    begun ?? entered.map(({ sent: _sent, isPaid: _isPaid, earlier: _earlier, ...line }) => line);

  function setLines(next: readonly SplitLine[]) {
    setEntered(next);
    if (begun) changeBegun(next);
    onChange();
  }
  const change = (id: string, changes: Partial<SplitLine>) =>
    setLines(lines.map((line) => (line.id === id ? { ...line, ...changes } : line)));

  return {
    lines,
    setLines,
    addLine: (amount: number) =>
      setLines([...lines, createSplitLine(randomId(), amount > 0 ? digitsOf(String(amount)) : '')]),
    removeLine(id: string) {
      if (lines.length > 1) setLines(lines.filter((line) => line.id !== id));
    },
    setAmount: (id: string, text: string) => change(id, { amount: digitsOf(text) }),
    setMethod: (id: string, methodId: string | null) =>
      change(id, { methodId, giftCardCode: undefined }),
    setGiftCardCode: (id: string, giftCardCode: string) => change(id, { giftCardCode }),
    setReference: (id: string, reference: string) => change(id, { reference }),
  };
}
