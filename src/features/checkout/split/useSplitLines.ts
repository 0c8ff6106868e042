import { useState } from 'react';
import { randomId } from '@/core/offline-ids/offlineIds';
import {
  detailsOf,
  OF_OTHER_METHOD,
  type PaymentDetails,
} from '@/domain/sales/payments/tender/paymentDetails';
import type { EnteredDetails } from '@/domain/sales/payments/tender/tenderFields';
import type { SplitLine } from '@/domain/sales/payments/types';
import { withoutFate } from './begunSplit';
import { createSplitLine } from './splitLine';
import { fallenTo, withoutNeedless } from './splitTotals';

type TypedBefore = { details: EnteredDetails; selectedMethodId: string | null };

/** A card that has too little for everything goes on with what it has. */
function firstLine({ details, selectedMethodId }: TypedBefore): SplitLine {
  const { giftCardCode } = details;
  return {
    ...createSplitLine(randomId()),
    ...detailsOf(details),
    ...(giftCardCode && { methodId: selectedMethodId, giftCardCode }),
  };
}

const digitsOf = (text: string) => text.replace(/\D/g, '');

export type BegunSplit = {
  /** Once some of the money was sent, what has become of each part. */
  begun: readonly SplitLine[] | null;
  /** Shares out anew what of it is still to be paid. */
  changeBegun: (lines: readonly SplitLine[]) => void;
};

/** The parts that the cashier shares `total` out in. The first one has what was typed before. */
export function useSplitLines(
  { begun, changeBegun }: BegunSplit,
  total: number,
  typed: TypedBefore,
  onChange: () => void,
) {
  const [entered, setEntered] = useState(() => begun ?? [firstLine(typed)]);
  /** What there was to share out when somebody last did. */
  const [sharedTotal, setSharedTotal] = useState<number | null>(null);
  const known: readonly SplitLine[] = begun ?? entered.map(withoutFate);
  // A discount or a colleague's payment leaves the parts less to pay. What is typed after it stays as typed.
  const isSharedOut = sharedTotal === total;
  const lines = isSharedOut ? known : withoutNeedless(total, known);
  const shownLines = isSharedOut ? known : fallenTo(total, lines);

  function setLines(next: readonly SplitLine[]) {
    setEntered(next);
    setSharedTotal(total);
    if (begun) changeBegun(next);
    onChange();
  }
  const change = (id: string, changes: Partial<SplitLine>) =>
    setLines(shownLines.map((line) => (line.id === id ? { ...line, ...changes } : line)));

  return {
    lines,
    shownLines,
    /** What people had shared out, where others have changed the sum since. */
    sharedBefore: isSharedOut ? null : sharedTotal,
    addLine: (amount: number) =>
      setLines([
        ...shownLines,
        createSplitLine(randomId(), amount > 0 ? digitsOf(String(amount)) : ''),
      ]),
    removeLine(id: string) {
      if (lines.length > 1) setLines(shownLines.filter((line) => line.id !== id));
    },
    setAmount: (id: string, text: string) => change(id, { amount: digitsOf(text) }),
    setMethod(id: string, methodId: string | null) {
      const before = lines.find((line) => line.id === id)?.methodId ?? typed.selectedMethodId;
      const isOther = methodId !== before;
      change(id, { methodId, giftCardCode: undefined, ...(isOther && OF_OTHER_METHOD) });
    },
    setGiftCardCode: (id: string, giftCardCode: string) => change(id, { giftCardCode }),
    setDetails: (id: string, details: PaymentDetails) => change(id, details),
  };
}
