import { steadyNow } from '@/core/dates/deviceClock';
import type { BusinessSession } from '@/core/session/types';
import {
  AccountLockedError,
  ApiError,
  errorDetails,
  RateLimitError,
  retryAfterOf,
} from './apiError';
import { type ApiResponse, createHttpClient, type OutgoingRequest, parseJson } from './httpClient';
import { createSignedSender } from './signedRequests';
import { whileAsked } from './timeLimit';
import { createTokenRenewal, type TokenSettings } from './tokenRenewal';
import { traffic } from './traffic';

const STEP_UP_HEADER = 'X-MFA-Step-Up-Code';
export const BRANCH_HEADER = 'X-Branch-Id';
/** Plain beginnings: "healthz" counts too. */
const PATHS_WITHOUT_BRANCH = ['auth/', 'storefront/', 'public/', 'health'];
const SIGN_IN_PATHS = [
  'auth/login',
  'auth/refresh',
  'auth/google/exchange',
  'auth/google/complete-registration',
  'auth/google/token',
  'auth/register-with-email',
  'auth/register-with-google',
  'auth/select-workspace',
  'auth/forgot-password',
  'auth/reset-password',
  'auth/verify-email',
  'auth/resend-verification',
];
/** Sent again after a refusal, a wrong PIN or password would count twice towards its lock. */
const SECRET_CHECK_PATHS = ['pos/approve-action', 'auth/change-password'];
/** Milliseconds before each attempt to store renewed tokens. */
const PERSIST_WAITS = [0, 150, 300];
const RESYNC_MIN_INTERVAL_MS = 10_000;

type Environment = { apiBaseUrl: string; appOrigin: string };

type ApiClientSettings = TokenSettings & { onLogout: () => void };

type NavigationTarget = {
  /** A navigation path, not a screen's route. */
  to: string;
  search?: Record<string, string>;
};

type NavigationAdapter = { navigate: (target: NavigationTarget) => void };

type SessionBridge = {
  getActiveBranchId: () => string | null;
  /** Receives what the server tells about the user with every renewed token. */
  onSessionRehydrate: (session: BusinessSession) => void;
};

export type ClientEvent = {
  level: 'error' | 'warn';
  event: string;
  data?: Record<string, unknown>;
  error?: unknown;
};

let environment: Environment = { apiBaseUrl: '', appOrigin: '' };
let settings: ApiClientSettings | null = null;
let navigationAdapter: NavigationAdapter | null = null;
let sessionBridge: SessionBridge | null = null;
let telemetrySink: ((event: ClientEvent) => void) | null = null;
let stepUpHandler: (() => Promise<string | null>) | null = null;
let permissionResync: { handler: () => void; lastAt: number } | null = null;

export function setEnvConfig(config: Environment) {
  environment = { ...config, apiBaseUrl: config.apiBaseUrl.replace(/\/+$/, '') };
}

export function configureApiClient(options: ApiClientSettings) {
  settings = options;
}

export function setNavigationAdapter(adapter: NavigationAdapter) {
  navigationAdapter = adapter;
}

export function setSessionBridge(bridge: SessionBridge) {
  sessionBridge = bridge;
}

export function setClientTelemetry(sink: (event: ClientEvent) => void) {
  telemetrySink = sink;
}

/** The handler asks the user for a second-factor code and answers null when there is none. */
export function setStepUpHandler(handler: (() => Promise<string | null>) | null) {
  stepUpHandler = handler;
}

export function setPermissionResyncHandler(handler: () => void) {
  permissionResync = { handler, lastAt: Number.NEGATIVE_INFINITY };
}

export const getApiBaseUrl = () => environment.apiBaseUrl;

/** The web origin that links and QR codes point to. */
export const getAppOrigin = () => environment.appOrigin;

export const navigate = (target: NavigationTarget) => navigationAdapter?.navigate(target);

export const requestStepUpCode = async () => (stepUpHandler ? whileAsked(stepUpHandler()) : null);

/** Has the user's grants read again, unless that was done a moment ago. Answers whether it was. */
export function requestPermissionResync(now = steadyNow()): boolean {
  if (!permissionResync || now - permissionResync.lastAt < RESYNC_MIN_INTERVAL_MS) return false;
  permissionResync.lastAt = now;
  try {
    permissionResync.handler();
  } catch {
    // The refused request still has to reach its caller.
  }
  return true;
}

const tokens = createTokenRenewal<BusinessSession>({
  getUrl: () => `${getApiBaseUrl()}/auth/refresh`,
  getSettings: () => settings,
  start: runExclusively,
  async keep(session, isCurrent) {
    await storeTokens(session, isCurrent);
    if (isCurrent()) sessionBridge?.onSessionRehydrate(session);
  },
  onRefused: (status) => report({ level: 'error', event: 'auth.token.revoked', data: { status } }),
  onFailed: (failure) => report({ level: 'warn', event: 'auth.refresh.failed', ...failure }),
});

export const refreshAccessToken = tokens.refresh;

const sendSigned = createSignedSender({
  tokens,
  getSettings: () => settings,
  openPaths: [...SIGN_IN_PATHS, ...SECRET_CHECK_PATHS],
  onSessionLost: () => settings?.onLogout(),
  amend: answerToServer,
});

/** The one road to the service for everything that a signed-in user does. */
export const apiClient = createHttpClient({
  getBaseUrl: getApiBaseUrl,
  send(request) {
    const branchId = sessionBridge?.getActiveBranchId();
    const hasBranch = !PATHS_WITHOUT_BRANCH.some((start) => request.path.startsWith(start));
    // A request about another branch brings that branch's header along.
    const isOpen = hasBranch && !request.headers.has(BRANCH_HEADER);
    if (branchId && isOpen) request.headers.set(BRANCH_HEADER, branchId);
    return traffic.watch(sendSigned(request));
  },
  toError,
});

/** Other windows of the app may share the refresh token, which the server accepts once. */
function runExclusively<T>(task: () => Promise<T>): Promise<T> {
  const hasLocks = typeof navigator !== 'undefined' && 'locks' in navigator;
  return hasLocks ? navigator.locks.request('kova-auth-refresh', task) : task();
}

async function storeTokens(
  { accessToken, refreshToken }: BusinessSession,
  isCurrent: () => boolean,
) {
  let lastError: unknown;
  for (const wait of PERSIST_WAITS) {
    if (wait) await new Promise((resolve) => setTimeout(resolve, wait));
    if (!isCurrent()) return;
    try {
      await settings?.onRefreshed(accessToken, refreshToken);
      return;
    } catch (error) {
      lastError = error;
    }
  }
  report({ level: 'error', event: 'auth.token.persist_failed', error: lastError });
}

/** Does what a refusal asks for, and tells whether the request may pass now. */
async function answerToServer(request: OutgoingRequest, response: ApiResponse): Promise<boolean> {
  if (response.status === 428) return addStepUpCode(request, response);
  const isOnboarding = /^(onboarding|auth)\//.test(request.path);
  if (response.status === 412 && !isOnboarding) {
    await leadTo('/auth/select-branch', response, 'ONBOARDING_INCOMPLETE');
  }
  if (response.status === 403) await leadTo('/auth/mfa-setup', response, 'MFA_SETUP_REQUIRED');
  return false;
}

async function leadTo(to: string, response: ApiResponse, expectedCode: string) {
  const { errorCode, code } = await detailsOf(response);
  if ((errorCode ?? code) === expectedCode) navigate({ to });
}

async function addStepUpCode(request: OutgoingRequest, response: ApiResponse): Promise<boolean> {
  if (request.headers.has(STEP_UP_HEADER)) return false;
  const { errorCode } = await detailsOf(response);
  if (errorCode !== 'MFA_STEP_UP_REQUIRED') return false;
  const code = await requestStepUpCode().catch(() => null);
  if (code) request.headers.set(STEP_UP_HEADER, code);
  return Boolean(code);
}

const detailsOf = async (response: ApiResponse) =>
  errorDetails(await response.json().catch(() => null));

async function toError(response: ApiResponse, { path }: OutgoingRequest): Promise<Error> {
  const { status, headers } = response;
  const details = await describeRefusal(response);
  if (details?.permission && status === 403 && !path.includes('auth/me/permissions')) {
    requestPermissionResync();
  }
  if (status === 429) return new RateLimitError(retryAfterOf(headers), details?.message);
  if (status === 423) {
    return new AccountLockedError(headers.get('X-Locked-Until') ?? undefined, details?.message);
  }
  const retryAfter = headers.has('Retry-After') ? retryAfterOf(headers) : undefined;
  return new ApiError(status, { ...details, retryAfter });
}

async function describeRefusal(response: ApiResponse) {
  try {
    return { ...errorDetails(parseJson(await response.text())), status: response.status };
  } catch (error) {
    report({ level: 'error', event: 'api.error_body_parse_failed', error });
  }
}

function report(event: ClientEvent) {
  try {
    telemetrySink?.(event);
  } catch {
    // Telling about a failure must not cause another one.
  }
}
