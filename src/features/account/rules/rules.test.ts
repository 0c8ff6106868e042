/*
 * Tests the rules behind the account forms: mobile numbers, links followed after a sign-in,
 * drafts, invitation codes and the texts for failures. Most cases are table rows that share one
 * check, so a new case is usually one more row. The error texts are compared word for word, which
 * also pins the wording that comes from `errorText`.
 */
import { AccountLockedError, ApiError, RateLimitError } from '@/core/api/apiError';
import { safeInternalNext } from '../safeInternalNext';
import { draftErrors, EMPTY_DRAFT, passwordProblem } from './accountDraft';
import {
  formatClMobile,
  isClMobile,
  localPhoneDigits,
  toE164,
  typedMobileProblem,
} from './chileanMobile';
import { normalizeInviteCode } from './inviteCode';
import { accountErrorText, formatGoogleError, formatLoginError } from './signInErrors';

// A row holds the typed text, its local digits and how they are shown. "5691234567" has ten
// digits, more than nine, so its leading 56 goes and eight remain. "9123456789" has ten as well
// but no 56 in front, so it stays one digit too long instead of being cut to a wrong number.
it.each([
  ['+56 9 1234 5678', '912345678', '9 1234 5678'],
  ['5691234567', '91234567', '9 1234 567'],
  ['9123456789', '9123456789', '9 1234 56789'],
  ['+56 9 1234 56789', '9123456789', '9 1234 56789'],
  ['91234', '91234', '9 1234'],
  ['9', '9', '9'],
])('reads the mobile number %s', (typed, digits, shown) => {
  expect(localPhoneDigits(typed)).toBe(digits);
  expect(formatClMobile(digits)).toBe(shown);
  // The digits in these rows all begin with 9, so the length alone decides here. A wrong first
  // digit is tested below.
  expect(isClMobile(digits)).toBe(digits.length === 9);
});

it('sends a mobile number with the code of the country', () => {
  expect(toE164('912345678')).toBe('+56912345678');
  expect(isClMobile('212345678')).toBe(false);
  // Eight digits may still grow and nine are right, so neither is a problem; with ten the rule is
  // shown.
  const problems = ['91234567', '912345678', '9123456789'].map(typedMobileProblem);
  expect(problems).toEqual([undefined, undefined, 'Son 9 dígitos y empieza con 9.']);
});

// Beside whole addresses, the rows hold a backslash and a tab, which a browser would read as the
// start of another site, and a "://" further back in an otherwise local path.
it.each([
  'https://site.cl',
  '//site.cl',
  '/\\site.cl',
  '/\t/site.cl',
  '/a?to=http://site.cl',
  '',
  undefined,
])('follows no link to %j after a sign-in', (next) =>
  expect(safeInternalNext(next)).toBeUndefined(),
);

it('names what is missing in an account, one problem per field', () => {
  expect(draftErrors(EMPTY_DRAFT)).toEqual({
    firstName: 'Escribe tu nombre.',
    lastName: 'Escribe tu apellido.',
    phone: 'Son 9 dígitos y empieza con 9.',
    email: 'Revisa el correo.',
    password: 'Mínimo 8 caracteres.',
  });
  // The address has blanks around it and still passes.
  const draft = {
    firstName: 'Ana',
    lastName: 'Soto',
    phone: '912345678',
    email: ' ana@boldo.cl ',
    password: 'Boldo2026',
  };
  expect(draftErrors(draft)).toEqual({});
  // Has a capital, but "Á" lies outside A to Z.
  expect(passwordProblem('Áboldo2026')).toBe('Incluye al menos una mayúscula.');
  expect(passwordProblem('Boldoboldo')).toBe('Incluye al menos un número.');
});

it('tidies an invitation code while it is typed', () => {
  // Without blanks the text has 13 characters, and the last three are cut off.
  expect(normalizeInviteCode(' garzon 26 extra')).toBe('GARZON26EX');
});

/**
 * Without details the error carries neither words nor a code, which is how the rows for 500 and
 * 502 get the general text.
 */
const refusal = (status: number, details: { message?: string; errorCode?: string } = {}) =>
  new ApiError(status, { status, ...details });

const OFFLINE = 'No pudimos conectar. Revisá tu conexión a internet y volvé a intentar.';
const SERVER_FAULT =
  'Error en el servidor. Algo salió mal de nuestro lado. Intenta de nuevo en un momento.';

// The rows also fix the order of the checks. Wrong credentials are known by their message even
// when a code comes along, whereas any other message yields to a code: "x" with TOKEN_EXPIRED
// shows the text of the code. "Failed to fetch" does not match `NO_NETWORK`, so that row depends
// on `isConnectionFailure`. The slow line has a name other than Error or ApiError, so its English
// message is not shown.
it.each<[string, unknown, string | null]>([
  ['nothing', null, null],
  ['too many attempts', new RateLimitError(30), 'Demasiados intentos. Intenta de nuevo en 30s.'],
  [
    'a locked account',
    new AccountLockedError(undefined),
    'Cuenta bloqueada temporalmente por intentos fallidos. Intenta en 15 minutos.',
  ],
  [
    'wrong credentials, whatever their code',
    refusal(401, { message: 'Invalid credentials', errorCode: 'UNAUTHORIZED' }),
    'Correo o contraseña incorrectos.',
  ],
  ['no network on a phone', new TypeError('network request failed: timeout'), OFFLINE],
  ['no network for Google on Android', new Error('NETWORK_ERROR'), OFFLINE],
  ['no network in a browser', new TypeError('Failed to fetch'), OFFLINE],
  [
    'the words of the server',
    refusal(403, { message: 'El local está cerrado.' }),
    'El local está cerrado.',
  ],
  [
    'a code',
    refusal(403, { message: 'x', errorCode: 'TOKEN_EXPIRED' }),
    'Sesión expirada. Vuelve a iniciar sesión.',
  ],
  ['an answer without words', refusal(502), SERVER_FAULT],
  [
    'a slow line',
    Object.assign(new Error('No answer within 15000 ms'), { name: 'TimeoutError' }),
    'La conexión tardó demasiado. Verifica tu red y vuelve a intentar.',
  ],
])('explains a failed sign-in: %s', (_, error, text) => {
  expect(formatLoginError(error)).toBe(text);
});

it('explains a refused Google account in its own words', () => {
  // The same refusal as in the table above; only the formatter differs.
  const error = refusal(401, { message: 'Invalid credentials', errorCode: 'UNAUTHORIZED' });
  expect(formatGoogleError(error)).toBe('No pudimos entrar con esa cuenta de Google.');
});

// Unlike the sign-in, a 401 counts as wrong credentials here only if it has no code, and its
// message does not matter.
it.each([
  [
    'too many attempts',
    new RateLimitError(30),
    'Demasiados intentos. Espera 30 s y vuelve a intentar.',
  ],
  ['wrong credentials', refusal(401, { message: 'x' }), 'Correo o contraseña incorrectos.'],
  [
    'a 401 with a code',
    refusal(401, { errorCode: 'TOKEN_EXPIRED' }),
    'Sesión expirada. Vuelve a iniciar sesión.',
  ],
  ['a fault of the server', refusal(500), SERVER_FAULT],
])('explains a failed request to the account: %s', (_, error, text) => {
  expect(accountErrorText(error)).toBe(text);
});
