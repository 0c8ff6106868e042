export type KeepAwake = {
  /** The screen stays on until the answered function is called. Where it can't, nothing happens. */
  hold: () => () => void;
};
