/** The service queues its own tickets right after it has answered. */
export const QUEUED_WITHIN_MS = 2500;
/** With the queue of another device. Stations look every 15 seconds. */
export const TAKEN_WITHIN_MS = 20_000;
/** How long the longest ticket keeps a printer busy, while others wait behind it. */
export const PAPER_MS = 10_000;
/** From the moment in which a station took it. */
export const REPORTED_WITHIN_MS = 60_000;
/** By then its dishes may have been served all the same, and a cook has to know. */
export const OVERDUE_MS = 10 * 60_000;
export const LOOK_AGAIN_MS = 5000;
/** After an outage, or a stumble of the service. */
export const TRY_AGAIN_MS = 10_000;
/** For what nobody waits for any more. */
export const LOOK_SELDOM_MS = 20_000;

/** A request without an answer is done by then, or never. */
export const ARRIVES_WITHIN_MS = 2 * 60_000;
