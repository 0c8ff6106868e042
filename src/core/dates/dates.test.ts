/*
 * Checks how instants become texts and calendar days in a zone, and how wall times become
 * instants, mostly for Santiago with its clock changes. Formatters are cached by kind, locale and
 * zone, so a case that replaces `Intl.DateTimeFormat` only affects formatters built after that.
 * Cases that alter shared state, such as the cache or the comparison with the service's clock, put
 * it right at their end.
 */
import { endOfDayIso, isCalendarDate, startOfDayIso } from './calendarDate';
import {
  forgetDeviceZone,
  formatDate,
  formatDateTime,
  formatElapsed,
  formatInventoryDate,
  formatNumericDateTime,
  formatTime,
  isoDateInTz,
  minutesSinceIso,
  todayIsoInTz,
  zonedWallTimeToUtcIso,
} from './dates';
import { compareClocks } from './serviceClock';

const SANTIAGO = 'America/Santiago';

it('shows instants in the given zone', () => {
  // Santiago is three hours behind UTC in January, so this is 22:05 of the day before.
  const evening = '2025-01-16T01:05:00Z';
  expect(formatDate(evening, undefined, SANTIAGO)).toBe('15-01-2025');
  expect(formatTime(evening, undefined, SANTIAGO)).toBe('22:05');
  expect(formatDateTime(evening, undefined, SANTIAGO)).toBe('15-01-2025, 22:05');
  expect(formatDate(evening, 'en-US', 'UTC')).toBe('Jan 16, 2025');
});

it('survives an unreadable date and a zone that the device does not know', () => {
  expect(formatDate('mañana')).toBe('');
  expect(isoDateInTz('mañana', SANTIAGO)).toBe('');
  // The expected text comes from the same function without a zone, so this holds wherever the test
  // runs.
  expect(formatTime('2025-01-15T12:00:00Z', undefined, 'America/Nowhere')).toBe(
    formatTime('2025-01-15T12:00:00Z'),
  );
});

it('keeps the time of Aysén on a device that does not know its zone yet', () => {
  // Taken before the spy is set, or the replacement would call itself without end.
  const { DateTimeFormat } = Intl;
  jest.spyOn(Intl, 'DateTimeFormat').mockImplementation((locale, options) => {
    if (options?.timeZone === 'America/Coyhaique') throw new RangeError('Unknown time zone');
    return new DateTimeFormat(locale, options);
  });
  const winterNight = '2025-07-15T02:30:00Z';
  expect(isoDateInTz(winterNight, 'America/Coyhaique')).toBe('2025-07-14');
  // The substitute `Etc/GMT+3` means three hours behind UTC. Santiago's winter time would give
  // 22:30.
  expect(formatTime(winterNight, undefined, 'America/Coyhaique')).toBe('23:30');
  jest.restoreAllMocks();
});

it("shows the device's new zone once the old one is forgotten", () => {
  const { DateTimeFormat } = Intl;
  const setZone = (timeZone: string) => {
    // The zone stands after the options because they carry `timeZone: undefined`, which would
    // otherwise overwrite it.
    const inZone = (locale?: Intl.LocalesArgument, options?: Intl.DateTimeFormatOptions) =>
      new DateTimeFormat(locale, { ...options, timeZone });
    jest.spyOn(Intl, 'DateTimeFormat').mockImplementation(inZone);
    // Both zones share one cache key, as callers name none; with the old formatter kept, the
    // second text would still be 12:00.
    forgetDeviceZone();
  };
  setZone('UTC');
  expect(formatTime('2025-01-15T12:00:00Z')).toBe('12:00');
  setZone(SANTIAGO);
  expect(formatTime('2025-01-15T12:00:00Z')).toBe('09:00');
  jest.restoreAllMocks();
  // Comes after the restoring, so that no formatter with the replaced zone is left for later
  // cases.
  forgetDeviceZone();
});

it('knows the calendar date of a zone, and the one of the device without a zone', () => {
  const lateEvening = '2025-01-15T02:00:00Z';
  expect(isoDateInTz(lateEvening, SANTIAGO)).toBe('2025-01-14');
  // Built from local parts, so the expected day is the same in every device zone.
  expect(isoDateInTz(new Date(2025, 0, 5, 23, 59))).toBe('2025-01-05');
  expect(isoDateInTz(new Date(2025, 0, 5, 0, 0), '')).toBe('2025-01-05');
  jest.useFakeTimers({ now: new Date(lateEvening) });
  expect([todayIsoInTz(SANTIAGO), todayIsoInTz('UTC')]).toEqual(['2025-01-14', '2025-01-15']);
  // It is an hour later on this device than for the service.
  compareClocks(Date.parse('2025-01-15T01:00:00Z'));
  // The device's 03:30 UTC is already 00:30 on the 15th in Santiago; an hour earlier, by the
  // service, it is 23:30 on the 14th.
  jest.setSystemTime(new Date('2025-01-15T03:30:00Z'));
  expect(todayIsoInTz(SANTIAGO)).toBe('2025-01-14');
  // Ends the hour's difference, which would otherwise shift "today" in later cases.
  compareClocks(Date.now());
  jest.useRealTimers();
});

// The clocks go forward on 7 September 2025 at 04:00 UTC and back on 6 April at 03:00 UTC.
it.each([
  ['2025-01-15', '20:00', '2025-01-15T23:00:00.000Z'],
  ['2025-07-15', '00:00', '2025-07-15T04:00:00.000Z'],
  ['2025-09-07', '00:00', '2025-09-07T04:00:00.000Z'],
  ['2025-09-07', '00:30', '2025-09-07T04:30:00.000Z'],
  ['2025-09-07', '01:00', '2025-09-07T04:00:00.000Z'],
  ['2025-09-07', '03:30', '2025-09-07T06:30:00.000Z'],
  ['2025-09-07', '10:00', '2025-09-07T13:00:00.000Z'],
  ['2025-04-05', '23:59', '2025-04-06T02:59:00.000Z'],
  ['2025-04-06', '00:00', '2025-04-06T04:00:00.000Z'],
  ['2025-04-06', '10:00', '2025-04-06T14:00:00.000Z'],
])('%s %s in Santiago is taken for %s', (date, time, instant) => {
  // On 7 September, 00:30 is skipped. The first guess is 04:30 UTC, the corrected one 03:30 UTC,
  // when clocks show 23:30 of the 6th; so the later of the two is taken.
  expect(zonedWallTimeToUtcIso(date, time, SANTIAGO)).toBe(instant);
});

it('reads a wall time without a zone on the device’s clock', () => {
  expect(zonedWallTimeToUtcIso('2025-01-15', '20:00')).toBe(
    new Date(2025, 0, 15, 20).toISOString(),
  );
});

it('knows which days exist and where each ends, also when the clocks change', () => {
  const days = ['2028-02-29', '2027-02-29', '2027-13-01', '2027-1-5', 'mañana'];
  // "2027-1-5" fails for its missing zeros, though the day exists.
  expect(days.map(isCalendarDate)).toEqual([true, false, false, false, false]);
  const boundsOf = (day: string) => [startOfDayIso(day, SANTIAGO), endOfDayIso(day, SANTIAGO)];
  // This day lasts 25 hours: its end is one millisecond before the next day's start, not 24 hours
  // after its own.
  expect(boundsOf('2025-04-05')).toEqual(['2025-04-05T03:00:00.000Z', '2025-04-06T03:59:59.999Z']);
  expect(boundsOf('2025-12-31')).toEqual(['2025-12-31T03:00:00.000Z', '2026-01-01T02:59:59.999Z']);
});

it('counts minutes, never below none', () => {
  const now = Date.parse('2025-01-15T12:00:00Z');
  const values = ['2025-01-15T11:58:30Z', '2025-01-15T12:05:00Z', 'ayer', '', undefined];
  // 90 seconds round down to 1, and a time still to come gives 0.
  expect(values.map((value) => minutesSinceIso(value, now))).toEqual([1, 0, 0, 0, 0]);
});

it.each([
  [Number.NaN, 'menos de 1 min'],
  [-5, 'menos de 1 min'],
  [0, 'menos de 1 min'],
  [59, '59 min'],
  [60, '1 h'],
  [61, '1 h 1'],
  [1439, '23 h 59'],
  [1440, '1 día'],
  [2879, '1 día'],
  [2880, '2 días'],
])('%p minutes read as "%s"', (minutes, label) => {
  // Days round down too: 2879 minutes, one short of two days, are still "1 día".
  expect(formatElapsed(minutes)).toBe(label);
});

it('dates inventory rows shortly', () => {
  const morning = new Date(2025, 0, 5, 9, 30);
  expect(formatInventoryDate(morning)).toBe('05-ene');
  expect(formatInventoryDate(morning, { time: true })).toBe('05-01-25, 09:30');
  expect(formatNumericDateTime(morning)).toBe('05-01-2025, 09:30');
  // The year is cut out of the full text, which keeps the zeros of "05-01".
  expect(formatNumericDateTime(morning, { year: false })).toBe('05-01, 09:30');
});
