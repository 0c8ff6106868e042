import { parseJson } from './httpClient';
import { isJwtExpired } from './jwt';
import { isTimeout, withinLimit } from './timeLimit';

const REFRESH_TIMEOUT_MS = 12_000;

export const AUTH_TRANSPORT_HEADER = 'X-Kova-Auth-Transport';
export const AUTH_TRANSPORT_COOKIE = 'cookie';

export type RenewedTokens = {
  accessToken: string;
  /** Missing when the one in use stays valid. */
  refreshToken?: string | null;
};

export type TokenSettings = {
  getAccessToken: () => string | null;
  /** Rejects while the device can't tell. */
  getRefreshToken: () => Promise<string | null>;
  /** Keeps the renewed tokens. `getAccessToken` has to answer the new one from the call on. */
  onRefreshed: (
    accessToken: string,
    refreshToken?: RenewedTokens['refreshToken'],
  ) => Promise<void> | void;
  /** Whether the refresh token travels in the request's body or in a cookie hidden from scripts. */
  refreshTransport?: 'body' | 'cookie';
  /** Whether such a cookie is there. */
  hasSession?: () => boolean;
};

export type RefreshResult =
  | { status: 'refreshed'; accessToken: string }
  /** The server refused, or there is nothing to refresh with. */
  | { status: 'auth-failed' }
  /** Nobody knows yet whether the session still holds. */
  | { status: 'transient' };

/** The access tokens of one sign-in: the first one and those that replaced it. */
type Session = Set<string | null>;

type RefreshFailure = {
  data: { status?: number; reason: 'server' | 'timeout' | 'network' };
  error?: unknown;
};

type RenewalParts<Answer extends RenewedTokens> = {
  getUrl: () => string;
  getSettings: () => TokenSettings | null;
  /** Stores an answer, as far as the session lasts. */
  keep: (answer: Answer, isSessionCurrent: () => boolean) => Promise<void>;
  onRefused?: (status: number) => void;
  onFailed?: (failure: RefreshFailure) => void;
  /** Starts each refresh, for instance once a lock is free. */
  start?: (refresh: () => Promise<RefreshResult>) => Promise<RefreshResult>;
};

export type TokenRenewal = ReturnType<typeof createTokenRenewal>;

const AUTH_FAILED: RefreshResult = { status: 'auth-failed' };
const TRANSIENT: RefreshResult = { status: 'transient' };

/**
 * Renews the tokens of whoever is signed in, once for all who ask at the same time. An answer that
 * arrives after its session has ended is dropped.
 */
export function createTokenRenewal<Answer extends RenewedTokens>({
  getUrl,
  getSettings,
  keep,
  onRefused,
  onFailed,
  start = (refresh) => refresh(),
}: RenewalParts<Answer>) {
  let latestSession: Session = new Set();
  let inFlight: { session: Session; result: Promise<RefreshResult> } | null = null;

  const getAccessToken = () => getSettings()?.getAccessToken() ?? null;

  function currentSession(): Session {
    const accessToken = getAccessToken();
    if (!latestSession.has(accessToken)) latestSession = new Set([accessToken]);
    return latestSession;
  }

  function refresh(): Promise<RefreshResult> {
    const session = currentSession();
    if (inFlight?.session === session) return inFlight.result;
    const result = start(() => refreshSession(session))
      .catch(() => TRANSIENT)
      .finally(() => {
        if (inFlight?.result === result) inFlight = null;
      });
    inFlight = { session, result };
    return result;
  }

  async function refreshSession(session: Session): Promise<RefreshResult> {
    const settings = getSettings();
    if (!settings) return AUTH_FAILED;
    const isCurrent = () => currentSession() === session;
    const refreshToken = await settings.getRefreshToken();
    if (!isCurrent()) return TRANSIENT;
    if (!refreshToken && !hasCookie(settings)) return AUTH_FAILED;
    try {
      const { status, tokens } = await requestTokens<Answer>(getUrl(), settings, refreshToken);
      // The old token is spent, so the new one counts even while the device can't read what it has.
      const stored = await settings.getRefreshToken().catch(() => refreshToken);
      if (stored !== refreshToken || !isCurrent()) return TRANSIENT;
      if (status === 401 || status === 403) {
        onRefused?.(status);
        return AUTH_FAILED;
      }
      if (!tokens) {
        onFailed?.({ data: { status, reason: 'server' } });
        return TRANSIENT;
      }
      session.add(tokens.accessToken);
      const kept = keep(tokens, isCurrent);
      // A session may begin with nothing but its refresh token. Now no access token means a sign-out.
      session.delete(null);
      await kept;
      return isCurrent() ? { status: 'refreshed', accessToken: tokens.accessToken } : TRANSIENT;
    } catch (error) {
      onFailed?.({ data: { reason: isTimeout(error) ? 'timeout' : 'network' }, error });
      return TRANSIENT;
    }
  }

  /** The token for the next request, renewed when it is about to expire and the server agrees. */
  async function freshAccessToken(): Promise<string | null> {
    const accessToken = getAccessToken();
    if (!accessToken || !isJwtExpired(accessToken)) return accessToken;
    const result = await refresh();
    return result.status === 'refreshed' ? result.accessToken : accessToken;
  }

  /** What to use instead of a refused token. Another request may have had it replaced already. */
  async function replaceAccessToken(refused: string | null): Promise<RefreshResult> {
    const accessToken = getAccessToken();
    if (accessToken && accessToken !== refused) return { status: 'refreshed', accessToken };
    return refresh();
  }

  async function hasSession(): Promise<boolean> {
    const settings = getSettings();
    if (!settings) return false;
    if (settings.getAccessToken() || hasCookie(settings)) return true;
    // A token that can't be read now may still be there.
    return settings.getRefreshToken().then(Boolean, () => true);
  }

  return { currentSession, hasSession, refresh, freshAccessToken, replaceAccessToken };
}

const hasCookie = ({ refreshTransport, hasSession }: TokenSettings) =>
  refreshTransport === 'cookie' && hasSession?.() === true;

async function requestTokens<Answer extends RenewedTokens>(
  url: string,
  { refreshTransport = 'body' }: TokenSettings,
  refreshToken: string | null,
): Promise<{ status: number; tokens?: Answer }> {
  const controller = new AbortController();
  const request = async () => {
    const response = await fetch(url, {
      method: 'POST',
      ...refreshRequestInit(refreshTransport, refreshToken),
      signal: controller.signal,
    });
    if (!response.ok) return { status: response.status };
    return { status: response.status, tokens: checkTokens<Answer>(await response.text()) };
  };
  return withinLimit(request(), {
    milliseconds: REFRESH_TIMEOUT_MS,
    cancel: () => controller.abort(),
  });
}

const refreshRequestInit = (
  transport: 'body' | 'cookie',
  refreshToken?: string | null,
): RequestInit => ({
  headers: {
    'Content-Type': 'application/json',
    ...(transport === 'cookie' && { [AUTH_TRANSPORT_HEADER]: AUTH_TRANSPORT_COOKIE }),
  },
  body: JSON.stringify(refreshToken ? { refreshToken } : {}),
  credentials: transport === 'cookie' ? 'include' : 'omit',
});

function checkTokens<Answer extends RenewedTokens>(text: string): Answer {
  const answer = parseJson(text);
  if (typeof answer?.accessToken !== 'string') throw new TypeError('The answer holds no token');
  return answer;
}
