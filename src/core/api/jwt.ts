import { compareClocks, serviceNow } from '@/core/dates/serviceClock';

/** Seconds between a token's check on the device and its check on the server. */
const EXPIRY_MARGIN = 15;

/** A time among a token's claims, in seconds. */
function timeIn(token: string, claim: 'exp' | 'iat'): number | null {
  try {
    const base64 = (token.split('.')[1] ?? '').replace(/-/g, '+').replace(/_/g, '/');
    const padded = base64.padEnd(Math.ceil(base64.length / 4) * 4, '=');
    const { [claim]: time } = JSON.parse(atob(padded));
    return typeof time === 'number' ? time : null;
  } catch {
    return null;
  }
}

/** A token that doesn't tell when it expires counts as valid: the server will say otherwise. */
export function isJwtExpired(token: string, skew = EXPIRY_MARGIN): boolean {
  const expiresAt = timeIn(token, 'exp');
  return expiresAt !== null && expiresAt <= serviceNow() / 1000 + skew;
}

/** A token that has just come tells what time it is for the service. */
export function learnTimeFrom(newToken: string): void {
  const issuedAt = timeIn(newToken, 'iat');
  if (issuedAt !== null) compareClocks(issuedAt * 1000);
}
