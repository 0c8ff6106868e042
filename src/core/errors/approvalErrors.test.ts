/*
 * Checks how a failed approval is sorted and worded. Made-up refusals and real error classes go
 * through the functions of approvalErrors, and the tables compare what comes back: whether a PIN
 * should be asked for, and which line people read. The full sentences in the second table also
 * depend on the wording in the error catalogue and on how errorText joins title and message, so a
 * change of copy there can fail a test here.
 */
import { AccountLockedError, ApiError, RateLimitError } from '../api/apiError';
import {
  actionErrorText,
  approvalPinErrorText,
  isApprovalRequiredError,
  PIN_CANNOT_APPROVE_COPY,
  PIN_LOCKED_COPY,
} from './approvalErrors';

// Replaced at module level, so it is silent for every test below. Nothing here asserts on these
// calls, so an error that gets logged does not fail a test.
jest.spyOn(console, 'error').mockImplementation();

/**
 * The status goes in twice, as the argument and in the body, and details are spread last, so a row
 * can add a code, a message or a permission, or even override the status in the body.
 */
const refusal = (status: number, details = {}) => new ApiError(status, { status, ...details });

// Two conditions must hold together. The code counts under either name, errorCode or code, but
// only with status 403: the same code with 400 gives false, and so does 403 with another code. The
// undefined row covers a missing error, which is read as an object without fields instead of
// throwing.
it.each([
  [refusal(403, { errorCode: 'APPROVAL_REQUIRED' }), true],
  [refusal(403, { code: 'APPROVAL_REQUIRED' }), true],
  [refusal(400, { errorCode: 'APPROVAL_REQUIRED' }), false],
  [refusal(403, { errorCode: 'PERMISSION_DENIED' }), false],
  [undefined, false],
])('only a refusal for want of an approval asks for one: %p', (error, isAsked) => {
  expect(isApprovalRequiredError(error)).toBe(isAsked);
});

/**
 * Only its presence matters to approvalPinErrorText: any truthy permission takes the denied
 * branch, which is tested before the plain 403 that would blame the PIN.
 */
const permission = { required: [], missing: [], mode: 'all', action: 'void', branchScoped: true };

// The rows follow the order of the checks in approvalPinErrorText. A denial comes first although
// it is a 403 too; its line is the catalogue title, a colon and the server's message, because
// PERMISSION_DENIED prefers the server's words. A lock is recognised by class or by code. A 401
// returns the fallback directly, and a 403 that is left over blames the PIN. The TypeError and the
// empty object match none of these and reach actionErrorText, which knows a text for the first and
// returns the fallback for the second.
it.each<[unknown, string]>([
  [refusal(403, { permission }), 'No tenés permiso para hacer esto'],
  [
    refusal(403, { errorCode: 'PERMISSION_DENIED', message: 'Acá no se usan códigos.' }),
    'No se puede autorizar acá: Acá no se usan códigos.',
  ],
  [new RateLimitError(60), PIN_LOCKED_COPY],
  [refusal(403, { errorCode: 'PIN_LOCKED' }), PIN_LOCKED_COPY],
  [new AccountLockedError(undefined), PIN_LOCKED_COPY],
  [refusal(401), 'otro PIN'],
  [refusal(403, { errorCode: 'APPROVAL_REQUIRED' }), PIN_CANNOT_APPROVE_COPY],
  [new TypeError('Network request failed'), 'Sin conexión: Verifica tu red y vuelve a intentar.'],
  [{}, 'otro PIN'],
])('a PIN that did not pass says why: %p', (error, text) => {
  // The fallback passed here differs from the default PIN_REJECTED_COPY, so the rows that expect
  // it show that the caller's own text comes back.
  expect(approvalPinErrorText(error, 'otro PIN')).toBe(text);
});

// Without a code there is no catalogue entry to draw on, so the number is the one thing that tells
// this refusal from others.
it('names the status of a refusal that nobody knows', () => {
  // The fallback is empty, so the text has to come from the status alone. The pattern leaves the
  // middle of the title and whatever follows the number open, and pins the start, the colon and
  // the 409 in brackets.
  expect(actionErrorText(refusal(409), '')).toMatch(/^No se pudo .*: Solicitud rechazada \(409\)/);
});
