import { AccountLockedError, ApiError, RateLimitError } from '@/core/api/apiError';
import { isConnectionFailure } from '@/core/errors/errorMessage';
import { errorText } from '@/core/errors/errorText';

/** How the service words a refused e-mail, password or Google account. */
const WRONG_CREDENTIALS = 'Invalid credentials';
/** What stands in for the words of an answer that had none. */
const NO_WORDS = /^Request failed with status/;
/** Of a phone's own requests, and of Google's service on it. */
const NO_NETWORK = /network request failed|^NETWORK_ERROR$/i;

type ErrorFields = Partial<Record<'name' | 'message' | 'status' | 'errorCode', unknown>>;

const fieldsOf = (error: unknown): ErrorFields =>
  typeof error === 'object' && error !== null ? error : {};

export function errorCodeOf(error: unknown): string | null {
  const { errorCode } = fieldsOf(error);
  return typeof errorCode === 'string' ? errorCode : null;
}

/** Also by this person, when the answer was lost or the link is opened once more. */
export const isInvitationUsed = (error: unknown) =>
  ['INVITATION_ALREADY_ACCEPTED', 'INVITATION_ALREADY_USED'].includes(errorCodeOf(error) ?? '');

/** For screens without an account's session: whoever used it has to be told how to get in. */
export const explainIfUsed = (error: unknown) =>
  isInvitationUsed(error) ? new ApiError(409, { errorCode: 'INVITATION_USED_BEFORE' }) : error;

export const isEmailUnverified = (error: unknown) =>
  fieldsOf(error).message === 'EMAIL_NOT_VERIFIED';

/** What a failed request to the person's account is explained with. */
export function accountErrorText(
  error: unknown,
  fallback = 'Correo o contraseña incorrectos.',
): string {
  if (error instanceof RateLimitError) {
    return `Demasiados intentos. Espera ${error.retryAfter} s y vuelve a intentar.`;
  }
  if (fieldsOf(error).status === 401 && !errorCodeOf(error)) return fallback;
  return errorText(error, { form: 'sentences', log: false });
}

/** What a failed sign-in is explained with; null without a failure. */
export const formatLoginError = (error: unknown) =>
  signInErrorText(error, 'Correo o contraseña incorrectos.');

/** The same for a sign-in with Google. */
export const formatGoogleError = (error: unknown) =>
  signInErrorText(error, 'No pudimos entrar con esa cuenta de Google.');

/** For the forms that show what the service itself says about a refusal. */
export const refusalText = (error: unknown) => wordsOf(error) ?? formatLoginError(error);

function signInErrorText(error: unknown, wrongCredentials: string): string | null {
  if (!error) return null;
  if (error instanceof RateLimitError) {
    return `Demasiados intentos. Intenta de nuevo en ${error.retryAfter}s.`;
  }
  if (error instanceof AccountLockedError) {
    return 'Cuenta bloqueada temporalmente por intentos fallidos. Intenta en 15 minutos.';
  }
  const { message } = fieldsOf(error);
  if (isEmailUnverified(error)) {
    return 'Tu correo aún no está verificado. Revisá tu bandeja de entrada (y spam) y hacé clic en el enlace que te enviamos para activar tu cuenta.';
  }
  if (isConnectionFailure(error) || NO_NETWORK.test(String(message))) {
    return 'No pudimos conectar. Revisá tu conexión a internet y volvé a intentar.';
  }
  if (message === WRONG_CREDENTIALS) return wrongCredentials;
  return (
    (!errorCodeOf(error) && wordsOf(error)) || errorText(error, { form: 'sentences', log: false })
  );
}

/** The message of a failure, if the service or this app worded it for people. */
function wordsOf(error: unknown): string | null {
  const { name = 'Error', message } = fieldsOf(error);
  const isWorded = name === 'Error' || name === 'ApiError';
  return isWorded && typeof message === 'string' && !NO_WORDS.test(message) ? message : null;
}
