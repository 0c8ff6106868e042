import type { PermissionDenial } from '@/core/errors/permissionDenial';

type ErrorDetails = {
  message?: string;
  status?: number;
  errorCode?: string;
  code?: string;
  permission?: PermissionDenial;
  orderId?: string;
  paymentId?: string;
  documentId?: string;
  retryAfter?: number;
};

/**
 * A refused request. Errors end up in logs and crash reports, so it keeps nothing of what was sent
 * and only the named fields of the answer.
 */
export class ApiError extends Error {
  override readonly name = 'ApiError';
  readonly response: { readonly status: number };
  /** Unlike the response's status, only there when the server described the failure. */
  readonly status?: number;
  readonly errorCode?: string;
  readonly code?: string;
  readonly permission?: PermissionDenial;
  /** The record that the server has already, when it refuses a repeated write. */
  readonly orderId?: string;
  readonly paymentId?: string;
  readonly documentId?: string;
  /** In seconds, when the server says how long it will be away. */
  readonly retryAfter?: number;

  constructor(httpStatus: number, { message, ...details }: ErrorDetails = {}) {
    super(message ?? `Request failed with status ${httpStatus}`);
    this.response = { status: httpStatus };
    Object.assign(this, details);
  }
}

export class RateLimitError extends Error {
  override readonly name = 'RateLimitError';

  constructor(
    /** In seconds. */
    readonly retryAfter: number,
    message = 'Demasiados intentos. Intenta de nuevo en unos momentos.',
  ) {
    super(message);
  }
}

export class AccountLockedError extends Error {
  override readonly name = 'AccountLockedError';

  constructor(
    readonly lockedUntil: string | undefined,
    message = 'Cuenta bloqueada temporalmente por intentos fallidos.',
  ) {
    super(message);
  }
}

/** What the body of a refused request tells, whatever the server made of it. */
export function errorDetails(body: unknown): ErrorDetails {
  if (typeof body !== 'object' || body === null) return {};
  const { message, errorCode, error, permission, orderId, paymentId, documentId } = body as Record<
    string,
    unknown
  >;
  return {
    ...(isText(message) && { message }),
    ...(Array.isArray(message) && { message: message.filter(isText).join(', ') }),
    ...(isText(errorCode) && { errorCode }),
    ...(isText(error) && { code: error }),
    ...(isPermissionDenial(permission) && { permission }),
    ...(isText(orderId) && { orderId }),
    ...(isText(paymentId) && { paymentId }),
    ...(isText(documentId) && { documentId }),
  };
}

const isText = (value: unknown): value is string => typeof value === 'string' && value !== '';

const isPermissionDenial = (value: unknown): value is PermissionDenial =>
  typeof value === 'object' && value !== null;

/** In seconds. Some servers send a date instead, and some nothing. */
export function retryAfterOf(headers: Headers): number {
  const seconds = Number(headers.get('Retry-After') ?? Number.NaN);
  return Number.isFinite(seconds) ? seconds : 60;
}
