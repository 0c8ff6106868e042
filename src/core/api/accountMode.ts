import { useEffect, useState } from 'react';
import { publicApiClient } from './publicClient';

/**
 * Whether people sign straight into a business, or first into an account of their own from which
 * they enter one.
 */
export type AccountMode = 'legacy' | 'account';

const PROBE_TIMEOUT_MS = 8_000;
/** A service without accounts doesn't know the path; one with them asks who is there. */
const MODE_BY_STATUS: Readonly<Record<number, AccountMode>> = { 404: 'legacy', 401: 'account' };

let knownMode: AccountMode | null = null;
let probing: Promise<AccountMode> | null = null;

export const peekAccountMode = () => knownMode;

/** Never rejects: while the service can't be asked, the answer is "legacy" for this once. */
export function resolveAccountMode(): Promise<AccountMode> {
  if (knownMode) return Promise.resolve(knownMode);
  probing ??= probe().finally(() => {
    probing = null;
  });
  return probing;
}

async function probe(): Promise<AccountMode> {
  const response = await publicApiClient
    .get('account/me', { timeout: PROBE_TIMEOUT_MS, throwHttpErrors: false })
    .catch(() => null);
  knownMode = (response && MODE_BY_STATUS[response.status]) ?? null;
  return knownMode ?? 'legacy';
}

/** Null while it is being found out. */
export function useAccountMode(): AccountMode | null {
  const [mode, setMode] = useState(peekAccountMode);
  useEffect(() => {
    if (mode) return;
    let isShown = true;
    void resolveAccountMode().then((answer) => isShown && setMode(answer));
    return () => {
      isShown = false;
    };
  }, [mode]);
  return mode;
}
