/*
 * Checks whether a branch is open at a given instant and when that next changes, along with which
 * documents count as opening hours at all. Most cases go through `stateAt`, which turns the answer
 * into a state and a local time, so the expectations read like a wall clock. The instants carry
 * their own UTC offset and the zone is fixed, so the results don't depend on the machine's time
 * zone.
 */
import { isOpenNow } from './isOpenNow';
import { parseOpeningHours } from './openingHours';

const SANTIAGO = 'America/Santiago';
const NIGHT = { open: '18:00', close: '02:00' };

/** Tells the state with its next change as Santiago's clocks show it. */
function stateAt(openingHoursJson: unknown, at: string) {
  const state = isOpenNow({ openingHoursJson, timeZone: SANTIAGO }, new Date(at));
  // An answer has at most one of the two times: a closing while open, an opening while closed.
  const change = state.nextCloseAt ?? state.nextOpenAt;
  // The Swedish locale writes "2025-01-18 02:00:00"; the first 16 characters keep it up to the
  // minute. Without a next change this stays undefined.
  const shown = change?.toLocaleString('sv-SE', { timeZone: SANTIAGO }).slice(0, 16);
  return [state.open ? 'open' : 'closed', shown];
}

const weekly = (days: Record<string, { open: string; close: string }[]>) => ({ weekly: days });

// In January 2025 the clocks of Santiago are three hours behind UTC; the 17th is a Friday.
test.each([
  ['in an overnight window', '2025-01-17T23:00-03:00', 'open', '2025-01-18 02:00'],
  ['in its tail on the next day', '2025-01-18T01:59-03:00', 'open', '2025-01-18 02:00'],
  ['when the tail ends', '2025-01-18T02:00-03:00', 'closed', '2025-01-24 18:00'],
  ['before it opens', '2025-01-17T17:59-03:00', 'closed', '2025-01-17 18:00'],
])('%s', (_, at, state, change) => {
  // Saturday has no windows here, so 01:59 is open only through Friday's list. The closing minute
  // itself is already closed, and the next opening is then Friday a week later.
  expect(stateAt(weekly({ fri: [NIGHT] }), at)).toEqual([state, change]);
});

test('an exception replaces its date, but not the tail of the night before', () => {
  const hours = {
    ...weekly({ fri: [NIGHT], sat: [NIGHT] }),
    exceptions: [
      { date: '2025-01-18', windows: [] },
      { date: '2025-01-20', windows: [{ open: '10:00', close: '14:00' }] },
    ],
  };
  // The 18th is emptied by an exception, yet Friday's shift belongs to the 17th and runs on until
  // 02:00.
  expect(stateAt(hours, '2025-01-18T01:00-03:00')).toEqual(['open', '2025-01-18 02:00']);
  // Saturday's usual 18:00 opening is gone. Monday has no weekly hours, so its exception is what
  // opens next.
  expect(stateAt(hours, '2025-01-18T20:00-03:00')).toEqual(['closed', '2025-01-20 10:00']);
  expect(stateAt(hours, '2025-01-20T10:00-03:00')).toEqual(['open', '2025-01-20 14:00']);
});

test.each([
  ['all day', { open: '00:00', close: '24:00' }, '12:00', 'open', '2025-01-18 00:00'],
  ['24 hours from nine', { open: '09:00', close: '09:00' }, '09:00', 'open', '2025-01-18 09:00'],
  ['from midnight on', { open: '24:00', close: '02:00' }, '23:59', 'closed', '2025-01-18 00:00'],
])('a window that is open %s', (_, window, time, state, change) => {
  // From 09:00 to 09:00 the close isn't after the opening, so a day is added: 1440 + 540 = 1980
  // minutes, nine o'clock on the 18th. An opening at 24:00 is minute 1440, which 23:59 (1439)
  // hasn't reached.
  expect(stateAt(weekly({ fri: [window] }), `2025-01-17T${time}-03:00`)).toEqual([state, change]);
});

test('the next opening is the earliest, and lies at most eight days ahead', () => {
  const hours = weekly({
    fri: [
      { open: '18:00', close: '22:00' },
      { open: '09:00', close: '12:00' },
    ],
  });
  // The later window is listed first on purpose of the check: the earliest opening must win, not
  // the first in the list.
  expect(stateAt(hours, '2025-01-17T08:00-03:00')).toEqual(['closed', '2025-01-17 09:00']);
  expect(stateAt(hours, '2025-01-17T23:00-03:00')).toEqual(['closed', '2025-01-24 09:00']);
  expect(stateAt(hours, '2025-01-18T10:00-03:00')).toEqual(['closed', '2025-01-24 09:00']);
  // The 26th is nine days after the 17th, one more than the search covers, so the branch is closed
  // without a next opening.
  const feast = { date: '2025-01-26', windows: [NIGHT] };
  expect(stateAt({ weekly: {}, exceptions: [feast] }, '2025-01-17T12:00-03:00')).toEqual([
    'closed',
    undefined,
  ]);
});

// Midnight of 7 September 2025 becomes one o'clock; midnight of 6 April becomes eleven again.
test.each([
  ['through a skipped hour', '2025-09-06T23:30-04:00', '24:00', '2025-09-07 01:00'],
  ['after a skipped hour', '2025-09-06T23:30-04:00', '02:00', '2025-09-07 02:00'],
  ['through a repeated hour', '2025-04-05T23:30-03:00', '24:00', '2025-04-06 00:00'],
])('closes on the right hour %s', (_, at, close, change) => {
  // A close at the skipped midnight lands on 01:00, the first minute that exists after it. In
  // April the close waits for the midnight after the repeated hour, so 23:30 on the first pass
  // still has an hour and a half to go.
  expect(stateAt(weekly({ sat: [{ open: '20:00', close }] }), at)).toEqual(['open', change]);
});

test('a branch closed by hand is closed, and one without hours is open', () => {
  const always = weekly({ fri: [{ open: '00:00', close: '24:00' }] });
  const at = new Date('2025-01-17T12:00-03:00');
  const stateOf = (isOpen: boolean | undefined, openingHoursJson: unknown) =>
    isOpenNow({ isOpen, openingHoursJson, timeZone: SANTIAGO }, at);
  const withoutHours = { open: true, reason: 'no_schedule' };
  // Closing by hand wins over a window that covers the whole Friday, and no next opening is
  // promised.
  expect(stateOf(false, always)).toEqual({ open: false, reason: 'manual_closed' });
  expect(stateOf(true, always)).toMatchObject({ open: true, reason: 'open' });
  // An exception without windows doesn't close the day when no window exists anywhere: the
  // document then limits nothing.
  expect(
    stateOf(undefined, { weekly: {}, exceptions: [{ date: '2025-01-17', windows: [] }] }),
  ).toEqual(withoutHours);
  // The hours must come as an object; the same document as JSON text fails validation and counts
  // as no hours.
  expect(stateOf(undefined, JSON.stringify(always))).toEqual(withoutHours);
});

test.each([
  ['a time without its zero', { weekly: { mon: [{ open: '9:00', close: '18:00' }] } }],
  ['a time after midnight', { weekly: { mon: [{ open: '09:00', close: '24:01' }] } }],
  ['an unknown key in a window', { weekly: { mon: [{ open: '09:00', close: '18:00', id: 1 }] } }],
  ['an unknown day', { weekly: { lun: [] } }],
  ['an unknown key', { weekly: {}, holidays: [] }],
  ['an exception without windows', { weekly: {}, exceptions: [{ date: '2025-01-17' }] }],
  ['no week', { exceptions: [] }],
])('a document with %s counts as none', (_, document) => {
  // One broken entry rejects the whole document, and `isOpenNow` then treats the branch as having
  // no schedule, which means open.
  expect(parseOpeningHours(document)).toBeNull();
});
