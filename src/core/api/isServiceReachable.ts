import { publicApiClient } from './publicClient';

const TIMEOUT_MS = 8_000;
/** For whoever has waited for an answer before. */
export const REACHABLE_SOON_MS = 3_000;
/** From here on it is a gateway that answers for a service that doesn't. */
const FIRST_FAILURE = 500;

export const isServiceReachable = (timeout = TIMEOUT_MS) =>
  publicApiClient
    .get('health', { timeout, throwHttpErrors: false })
    .then(({ status }) => status < FIRST_FAILURE)
    .catch(() => false);
