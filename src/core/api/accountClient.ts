/*
 * Builds the client for the person's own account from the shared HTTP client, a signed sender and
 * a token renewal. The start-up code or a test must call configureAccountClient first, since the
 * settings are null until then.
 */
import { getApiBaseUrl } from './apiClient';
import { ApiError, errorDetails, RateLimitError, retryAfterOf } from './apiError';
import { type ApiResponse, createHttpClient } from './httpClient';
import { createSignedSender } from './signedRequests';
import { createTokenRenewal, type TokenSettings } from './tokenRenewal';

/**
 * Requests that begin or renew a session, so a refusal here is an answer for the caller. Calls
 * such as account/me stay out of the list.
 */
const SIGN_IN_PATHS = [
  'account/register',
  'account/verify-email',
  'account/resend-code',
  'account/login',
  'account/google',
  'account/mfa/verify',
  'account/refresh',
];

type AccountClientSettings = TokenSettings & { onSessionLost: () => void };

let settings: AccountClientSettings | null = null;

export function configureAccountClient(options: AccountClientSettings) {
  settings = options;
}

const tokens = createTokenRenewal({
  // Asked for at each use, because the base URL is set after this module has loaded.
  getUrl: () => `${getApiBaseUrl()}/account/refresh`,
  getSettings: () => settings,
  keep: async ({ accessToken, refreshToken }) => settings?.onRefreshed(accessToken, refreshToken),
});

/** Serves the person's own account, which exists before a business is chosen. */
export const accountApiClient = createHttpClient({
  getBaseUrl: getApiBaseUrl,
  send: createSignedSender({
    tokens,
    getSettings: () => settings,
    openPaths: SIGN_IN_PATHS,
    onSessionLost: () => settings?.onSessionLost(),
  }),
  toError,
});

async function toError(response: ApiResponse): Promise<Error> {
  const { status, headers } = response;
  // An empty body or one that is not JSON counts as no details.
  const details = errorDetails(await response.json().catch(() => null));
  if (status === 429 && !details.errorCode) {
    return new RateLimitError(retryAfterOf(headers), details.message);
  }
  // The status comes last, so the real one wins over one in the details.
  return new ApiError(status, { ...details, status });
}
