import { type ApiResponse, type OutgoingRequest, sendRequest } from './httpClient';
import {
  AUTH_TRANSPORT_COOKIE,
  AUTH_TRANSPORT_HEADER,
  type TokenRenewal,
  type TokenSettings,
} from './tokenRenewal';

type SenderParts = {
  tokens: TokenRenewal;
  getSettings: () => TokenSettings | null;
  /** Where a 401 refuses what the user entered, not the token. With the paths below them. */
  openPaths: readonly string[];
  /** The server no longer renews the tokens. */
  onSessionLost: () => void;
  /** Looks at an answer, and tells whether it changed the request so that it may pass now. */
  amend?: (request: OutgoingRequest, response: ApiResponse) => Promise<boolean>;
};

/**
 * Sends requests in the name of whoever is signed in, and once more with new tokens when the old ones
 * were refused. After a sign-out nothing of the old session is repeated, asked or ended.
 */
export function createSignedSender({
  tokens,
  getSettings,
  openPaths,
  onSessionLost,
  amend,
}: SenderParts) {
  const isOpen = (path: string) =>
    openPaths.some((open) => path === open || path.startsWith(`${open}/`));

  return async (request: OutgoingRequest): Promise<ApiResponse> => {
    const usesCookies = getSettings()?.refreshTransport === 'cookie';
    if (usesCookies) request.headers.set(AUTH_TRANSPORT_HEADER, AUTH_TRANSPORT_COOKIE);
    const credentials = usesCookies ? 'include' : undefined;
    const session = tokens.currentSession();
    const isCurrent = () => tokens.currentSession() === session;
    let mayReplaceToken = !isOpen(request.path);

    async function send(accessToken: string | null): Promise<ApiResponse> {
      if (accessToken) request.headers.set('Authorization', `Bearer ${accessToken}`);
      const response = await sendRequest({ ...request, credentials });
      if (response.status !== 401 || !mayReplaceToken) return response;
      mayReplaceToken = false;
      // Without a session, a 401 refuses what was entered, such as a code.
      if (!(await tokens.hasSession())) return response;
      const result = await tokens.replaceAccessToken(accessToken);
      if (!isCurrent()) return response;
      if (result.status === 'auth-failed') onSessionLost();
      return result.status === 'refreshed' ? send(result.accessToken) : response;
    }

    const response = await send(await tokens.freshAccessToken());
    const isAmended = isCurrent() && (await amend?.(request, response)) && isCurrent();
    return isAmended ? send(await tokens.freshAccessToken()) : response;
  };
}
