/**
 * The calls answer nothing, so a caller neither waits nor hears of a failure.
 */
export type HapticsAdapter = {
  tap: () => void;
  success: () => void;
  error: () => void;
};
