import { useState } from 'react';
import { type EnteredTender, useOwnTender } from '@/domain/sales/payments/tender/useTender';

/** With what a whole table is paid. Once its tip is taken, it has none for the orders that are left. */
export function useTableTender() {
  const [isTipTaken, setTipTaken] = useState(false);
  const entered = useOwnTender({ occasion: 'table', isAskedFor: true });
  return {
    tender: isTipTaken ? withoutTip(entered) : entered,
    isTipTaken,
    noteTipTaken: () => setTipTaken(true),
  };
}

const withoutTip = (tender: EnteredTender): EnteredTender => ({
  ...tender,
  tipsEnabled: false,
  tipMandatory: false,
  tip: 0,
  tipProblem: null,
  shown: tender.shown && { ...tender.shown, tip: 0 },
});
