import { AccountLockedError, RateLimitError } from '../api/apiError';
import { errorText } from './errorText';

export const PIN_REJECTED_COPY =
  'PIN inválido o sin autorización. Pedí a un gerente que reintente.';
export const PIN_LOCKED_COPY =
  'Demasiados intentos de PIN. Esperá unos minutos antes de reintentar.';
export const PIN_CANNOT_APPROVE_COPY =
  'Ese PIN no puede autorizar esta acción (es el tuyo o no tiene el permiso). Pedí el PIN de otro gerente.';

type ErrorFields = { status?: unknown; errorCode?: unknown; code?: unknown; permission?: unknown };

const fieldsOf = (error: unknown): ErrorFields =>
  typeof error === 'object' && error !== null ? error : {};

const hasCode = ({ errorCode, code }: ErrorFields, expected: string) =>
  errorCode === expected || code === expected;

/** The write may pass once somebody else has approved it. */
export function isApprovalRequiredError(error: unknown): boolean {
  const fields = fieldsOf(error);
  return fields.status === 403 && hasCode(fields, 'APPROVAL_REQUIRED');
}

/** One line that says what went wrong, or the fallback when nothing specific is known. */
export const actionErrorText = (error: unknown, fallback: string) => errorText(error, { fallback });

/** Why a PIN, or the write that it approved, did not pass. */
export function approvalPinErrorText(error: unknown, fallback = PIN_REJECTED_COPY): string {
  const fields = fieldsOf(error);
  // Such as a branch that takes no codes: another PIN would fare no better.
  const isDenied = fields.permission || hasCode(fields, 'PERMISSION_DENIED');
  if (isDenied) return actionErrorText(error, fallback);
  const isLocked = error instanceof RateLimitError || error instanceof AccountLockedError;
  if (isLocked || fields.status === 429 || hasCode(fields, 'PIN_LOCKED')) return PIN_LOCKED_COPY;
  if (fields.status === 401) return fallback;
  if (fields.status === 403) return PIN_CANNOT_APPROVE_COPY;
  return actionErrorText(error, fallback);
}
