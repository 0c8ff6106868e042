/** Seconds between a token's check on the device and its check on the server. */
const EXPIRY_MARGIN = 15;

function decodeJwtExp(token: string): number | null {
  try {
    const base64 = (token.split('.')[1] ?? '').replace(/-/g, '+').replace(/_/g, '/');
    const padded = base64.padEnd(Math.ceil(base64.length / 4) * 4, '=');
    const { exp } = JSON.parse(atob(padded));
    return typeof exp === 'number' ? exp : null;
  } catch {
    return null;
  }
}

/** A token that doesn't tell when it expires counts as valid: the server will say otherwise. */
export function isJwtExpired(token: string, skew = EXPIRY_MARGIN): boolean {
  const exp = decodeJwtExp(token);
  return exp !== null && exp <= Date.now() / 1000 + skew;
}
