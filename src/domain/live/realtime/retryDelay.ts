const FIRST_DELAY_MS = 2000;
export const LONGEST_DELAY_MS = 30_000;

/** How long to wait after so many failures in a row, the first counted as 0. */
export const computeSocketRetryDelayMs = (attempt: number) =>
  Math.min(FIRST_DELAY_MS * 2 ** Math.max(attempt, 0), LONGEST_DELAY_MS);
