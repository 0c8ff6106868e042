/*
 * Passes payloads through the reader first and asks only then whether they ring for the user "me",
 * so both steps are checked as they work together.
 */
import { readServiceCallEvent, ringsForMe } from './serviceCallEvents';

it.each([
  ['assigned to me', { assignedUserId: 'me', escalationLevel: 0 }, true],
  ['assigned to somebody else', { assignedUserId: 'other', escalationLevel: 2 }, false],
  ['nobody’s, at first', { assignedUserId: null, escalationLevel: 1 }, false],
  ['nobody’s for too long', { escalationLevel: 2 }, true],
  ['assigned to me, not ringing yet', { assignedUserId: 'me', status: 'PENDING' }, false],
])('a call %s', (_case, fields, expected) => {
  // A case's own fields come last and may replace "RINGING". A level left out becomes NaN, which
  // equals no level.
  const event = readServiceCallEvent({ callId: 'call', status: 'RINGING', ...fields });
  expect(event && ringsForMe(event, 'me')).toBe(expected);
});

it('shows nothing of an event that can’t be drawn', () => {
  expect(readServiceCallEvent(null)).toBeNull();
  expect(readServiceCallEvent({ callId: 7, status: 'RINGING' })).toBeNull();
  expect(readServiceCallEvent({ callId: 'call', status: 'EXPIRED', note: {} })?.note).toBeNull();
});
