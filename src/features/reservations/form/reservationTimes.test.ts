/*
 * Checks the start times and durations on offer at the edges where they change: the exact minute
 * of notice, midnight, and the hour that comes twice when the clocks go back. The zones are fixed,
 * so the results don't depend on where the tests run.
 */
import { zonedWallTimeToUtcIso } from '@/core/dates/dates';
import { buildDurationOptions, buildTimeOptions, startAtTime } from './reservationTimes';

const ZONE = 'Pacific/Auckland';
const TODAY = '2026-07-01';
const slot = { date: '2026-07-02', time: '07:30' };

// 21:00 plus 60 minutes still allows 22:00, while 21:01 rules out 21:00. In the last row the
// notice ends at 23:26 the next day, so 07:30 is there only because it was given.
test.each([
  ['20:59', 60, TODAY, '22:00 22:30 23:00 23:30'],
  ['21:00', 60, TODAY, '22:00 22:30 23:00 23:30'],
  ['21:01', 0, TODAY, '21:30 22:00 22:30 23:00 23:30'],
  ['23:31', 0, TODAY, ''],
  ['23:31', 23 * 60, '2026-07-02', '23:00 23:30'],
  ['23:31', 24 * 60 - 5, '2026-07-02', '07:30 23:30'],
])('at %s, with %i minutes of notice, %s still has: %s', (clock, leadMinutes, date, times) => {
  const now = Date.parse(zonedWallTimeToUtcIso(TODAY, clock, ZONE));
  const given = times.startsWith(slot.time) ? slot : undefined;
  const options = buildTimeOptions({ date, now, leadMinutes, zone: ZONE, given });
  expect(options.map(({ value }) => value).join(' ')).toBe(times);
});

// The clocks go back from 24:00 to 23:00.
test.each([
  ['16:00-03:00', 60, '23:30-03:00'],
  ['23:10-03:00', 0, '23:30-03:00'],
  ['23:10-03:00', 30, '23:30-04:00'],
  ['23:10-04:00', 0, '23:30-04:00'],
])('on a Saturday in April at %s, with %i minutes of notice, 23:30 is %s', (clock, lead, start) => {
  const notice = {
    now: Date.parse(`2027-04-03T${clock}`),
    leadMinutes: lead,
    zone: 'America/Santiago',
  };
  const startAt = startAtTime({ date: '2027-04-03', time: '23:30' }, notice);
  // Compared as instants, since the same moment may be written with another offset.
  expect(Date.parse(startAt)).toBe(Date.parse(`2027-04-03T${start}`));
});

test.each([
  [undefined, '1 h, 1 h 30, 2 h, 3 h'],
  [90, '1 h, 1 h 30, 2 h, 3 h'],
  [45, '45 min, 1 h, 1 h 30, 2 h, 3 h'],
  [65, '1 h, 1 h 5, 1 h 30, 2 h, 3 h'],
  [1440, '1 h, 1 h 30, 2 h, 3 h, 24 h'],
])('a branch with slots of %p minutes offers %s', (slotMinutes, labels) => {
  // A length of 90 is already there and isn't repeated; 45 and 1440 land at the two ends because
  // the sorting goes by number.
  expect(
    buildDurationOptions(slotMinutes)
      .map(({ label }) => label)
      .join(', '),
  ).toBe(labels);
});
