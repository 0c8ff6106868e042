import { secureKv } from './secureKv';

/**
 * An access and a refresh token on the device. The access token is also held in memory, where a
 * request can read it at once.
 */
export function createTokenPair(accessKey: string, refreshKey: string) {
  let accessToken: string | null = null;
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
    getRefreshToken: () => inTurn(() => secureKv.get(refreshKey)),
    /** Without a refresh token the stored one stays. */
    persist(newAccessToken: string, refreshToken?: string | null): Promise<void> {
      accessToken = newAccessToken;
      return inTurn(async () => {
        // The refresh token first: it alone restores the session if the app is closed in between.
        if (refreshToken) await secureKv.set(refreshKey, refreshToken);
        await secureKv.set(accessKey, newAccessToken);
      });
    },
    clear(): Promise<void> {
      accessToken = null;
      return inTurn(() => secureKv.remove(accessKey, refreshKey));
    },
  };
}
