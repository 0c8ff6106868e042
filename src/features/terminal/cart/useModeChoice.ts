import { useState } from 'react';

/**
 * Every cart has a dining mode, if only the usual one. It counts as chosen once somebody has tapped
 * it, for this cart alone.
 */
export function useModeChoice(isCartEmpty: boolean) {
  const [isChosen, setChosen] = useState(false);
  const [isFlagged, setFlagged] = useState(false);
  if (isCartEmpty && (isChosen || isFlagged)) {
    setChosen(false);
    setFlagged(false);
  }
  return {
    isChosen,
    isFlagged,
    /** Points it out to a cashier who wants to charge without it. */
    flag: () => setFlagged(true),
    choose() {
      setChosen(true);
      setFlagged(false);
    },
  };
}

export type ModeChoice = ReturnType<typeof useModeChoice>;
