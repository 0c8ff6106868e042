import type { ReactNode } from 'react';
import { create } from 'zustand';

interface HeaderAlerts {
  /** Stands in place of the quiet bell while something needs attention. */
  readonly button: ReactNode;
  readonly openSheet: () => void;
}

/** Filled by whoever watches over the terminal; until then the bell is quiet. */
export const useHeaderAlerts = create<HeaderAlerts>()(() => ({
  button: null,
  openSheet: () => undefined,
}));
