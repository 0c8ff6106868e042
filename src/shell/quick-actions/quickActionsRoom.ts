/** Keeps the end of a list clear of the floating button above the dock. */
export const QUICK_ACTIONS_ROOM = 64;
