import { createStore, useStore } from 'zustand';
import type { TerminalAlert } from './terminalAlerts';

type AlertsUi = {
  readonly alerts: readonly TerminalAlert[];
  readonly sheetOpen: boolean;
  /** Grows with each call for attention. */
  readonly pulseToken: number;
  /** Ends the ringing for new orders. */
  readonly silence: () => void;
  readonly setAlerts: (alerts: readonly TerminalAlert[]) => void;
  readonly setSilence: (silence: () => void) => void;
  readonly pulse: () => void;
  readonly openSheet: () => void;
  readonly closeSheet: () => void;
};

/** How the header, the alerts sheet and whoever watches the terminal know of one another. */
export const alertsUiStore = createStore<AlertsUi>()((set, get) => ({
  alerts: [],
  sheetOpen: false,
  pulseToken: 0,
  silence: () => undefined,
  setAlerts(alerts) {
    if (signatureOf(alerts) !== signatureOf(get().alerts)) set({ alerts });
  },
  setSilence: (silence) => set({ silence }),
  pulse: () => set(({ pulseToken }) => ({ pulseToken: pulseToken + 1 })),
  openSheet() {
    get().silence();
    set({ sheetOpen: true });
  },
  closeSheet: () => set({ sheetOpen: false }),
}));

/** Tells whether anything has changed. The detail is left out: it follows from the other fields. */
const signatureOf = (alerts: readonly TerminalAlert[]) =>
  alerts.map(({ id, tone, count, label }) => [id, tone, count, label].join(':')).join('|');

export const useAlerts = () => useStore(alertsUiStore, ({ alerts }) => alerts);

export const useAlertsSheetOpen = () => useStore(alertsUiStore, ({ sheetOpen }) => sheetOpen);

export const usePulseToken = () => useStore(alertsUiStore, ({ pulseToken }) => pulseToken);
