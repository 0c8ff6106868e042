import { learnTimeFrom } from '@/core/api/jwt';
import { secureKv } from './secureKv';

/**
 * An access and a refresh token on the device. The access token is also held in memory, where a
 * request can read it at once.
 */
export function createTokenPair(accessKey: string, refreshKey: string) {
  let accessToken: string | null = null;
  /** The latest one, while the keystore refuses to store it. The one stored there no longer works. */
  let unstoredRefreshToken: string | null = null;
  let lastStep: Promise<unknown> = Promise.resolve();

  /** Lets no sign-out be overtaken by a write that began before it. */
  function inTurn<T>(step: () => Promise<T>): Promise<T> {
    const result = lastStep.then(step);
    lastStep = result.catch(() => undefined);
    return result;
  }

  return {
    hydrate: () =>
      inTurn(async () => {
        await secureKv.migrateFromAsyncStorage([accessKey, refreshKey]);
        accessToken = await secureKv.get(accessKey);
      }),
    getAccessToken: () => accessToken,
    getRefreshToken: () => inTurn(async () => unstoredRefreshToken ?? secureKv.get(refreshKey)),
    /** Without a refresh token the stored one stays. */
    persist(newAccessToken: string, refreshToken?: string | null): Promise<void> {
      accessToken = newAccessToken;
      learnTimeFrom(newAccessToken);
      if (refreshToken) unstoredRefreshToken = refreshToken;
      return inTurn(async () => {
        // The refresh token first: it alone restores the session if the app is closed in between.
        const unstored = unstoredRefreshToken;
        if (unstored) await secureKv.set(refreshKey, unstored);
        if (unstored === unstoredRefreshToken) unstoredRefreshToken = null;
        await secureKv.set(accessKey, newAccessToken);
      });
    },
    clear(): Promise<void> {
      accessToken = null;
      unstoredRefreshToken = null;
      return inTurn(() => secureKv.remove(accessKey, refreshKey));
    },
  };
}
