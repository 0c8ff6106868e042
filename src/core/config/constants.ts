export const CURRENCY = 'CLP';
export const LOCALE = 'es-CL';
/** Of a branch that has not said where it is. */
export const TIMEZONE = 'America/Santiago';

/** While no live link tells of the kitchen's changes. */
export const KDS_POLL_INTERVAL_MS = 5000;

/** While the live link tells of each order in full, all of them are read so seldom, in case an event went missing. */
export const FOLLOWED_CHECK_MS = 60_000;

/** Between two tickets on a printer without a cutter, so that the first can be torn off. */
export const TEAR_DELAY_MS = 2500;
