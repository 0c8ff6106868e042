/** Screens follow by themselves. */
export const PAPER_ADVICE = 'Si su comanda ya salió en papel, avisá a la cocina.';

/** For how long a notice stands there that sends its reader to the kitchen: nothing else says it. */
export const PAPER_ADVICE_MS = 8000;
