/*
 * Keeps the account's token pair together with a flag that tells whether there is a session. React
 * reads the flag synchronously, and its listeners are called when hydrating, persisting or
 * clearing sets it.
 */
import { useSyncExternalStore } from 'react';
import { createTokenPair } from './tokenPair';

const tokens = createTokenPair('kova.account.accessToken', 'kova.account.refreshToken');
const listeners = new Set<() => void>();
let hasSession = false;

function setHasSession(value: boolean) {
  hasSession = value;
  for (const listener of listeners) listener();
}

/** The tokens of the person's account, which lasts from before a business is chosen. */
export const accountTokenStore = {
  async hydrate(): Promise<void> {
    await tokens.hydrate();
    setHasSession((await tokens.getRefreshToken()) !== null);
  },
  getAccessToken: tokens.getAccessToken,
  getRefreshToken: tokens.getRefreshToken,
  async persist(accessToken: string, refreshToken?: string | null): Promise<void> {
    await tokens.persist(accessToken, refreshToken);
    // A clear or another persist may have run during the await. The flag turns true only if this
    // access token is still the one held.
    const isStillHeld = tokens.getAccessToken() === accessToken;
    if (isStillHeld && !hasSession) setHasSession(true);
  },
  clear(): Promise<void> {
    // The flag falls without waiting for the tokens to be cleared; the returned promise tells when
    // that is done.
    const cleared = tokens.clear();
    setHasSession(false);
    return cleared;
  },
  hasSession: () => hasSession,
  subscribe(listener: () => void): () => void {
    listeners.add(listener);
    return () => {
      listeners.delete(listener);
    };
  },
};

export const useHasAccountSession = () =>
  useSyncExternalStore(accountTokenStore.subscribe, accountTokenStore.hasSession);
