export const CURRENCY = 'CLP';
export const LOCALE = 'es-CL';
/** Of a branch that has not said where it is. */
export const TIMEZONE = 'America/Santiago';

/** While no live link tells of the kitchen's changes. */
export const KDS_POLL_INTERVAL_MS = 5000;

/** Between two tickets on a printer without a cutter, so that the first can be torn off. */
export const TEAR_DELAY_MS = 2500;
