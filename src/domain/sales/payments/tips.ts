/**
 * Where a tip is mandatory, a missing one counts as 0 and fails.
 */
export const isTipSatisfied = (mandatory: boolean, tip = 0) => !mandatory || tip > 0;

/** In whole pesos. */
export const tipFromPercent = (base: number, percent: number) => Math.round((base * percent) / 100);
