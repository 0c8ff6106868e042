export type BatterySettings = {
  /** Shows where the system's savings can be switched off for this app. */
  open: () => Promise<void>;
};
