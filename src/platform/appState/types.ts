export type AppStateMonitor = {
  /** Whether the app is in the foreground; in a browser, whether its page is visible. */
  isActive: () => boolean;
  /** Reports every change of the system's state, so the same answer may come twice in a row. */
  subscribe: (listener: (isActive: boolean) => void) => () => void;
};
