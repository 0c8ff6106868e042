/*
 * Checks the date logic behind the report periods, first as pure functions and then through the
 * useReportRange hook under a fake clock. The hook cases get a fresh query cache, since the
 * branch's time zone is read from it and repeated choices are seen as invalidations on it. Cases
 * that fake the clock restore real timers at their end.
 */
import { QueryClient, QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react-native';
import { createElement, type PropsWithChildren } from 'react';
import { branchKeys } from '@/core/cache/queryKeys';
import { applyTitle, daysOfMonth, monthAfter, monthBefore, pickDay } from './rangePicking';
import { dirFromPct, type ReportRangePreset, rangeForPreset, rangeShortLabel } from './reportRange';
import { useReportRange } from './useReportRange';

function createCache() {
  // A timer that waits to forget the settings would keep the test from ending.
  const client = new QueryClient({ defaultOptions: { queries: { gcTime: Infinity } } });
  // createElement stands in for JSX, which a .ts file cannot hold.
  const wrapper = ({ children }: PropsWithChildren) =>
    createElement(QueryClientProvider, { client }, children);
  return { client, wrapper };
}

// A week is today and the six days before it, so 3 March reaches back to 25 February, or to the
// 26th in the leap year 2024. In this function "custom" has no days of its own and gives the month
// so far.
it.each<[ReportRangePreset, string, string, string]>([
  ['today', '2025-03-03', '2025-03-03', '2025-03-03'],
  ['week', '2025-03-03', '2025-02-25', '2025-03-03'],
  ['week', '2024-03-03', '2024-02-26', '2024-03-03'],
  ['week', '2025-01-01', '2024-12-26', '2025-01-01'],
  ['month', '2025-03-01', '2025-03-01', '2025-03-01'],
  ['custom', '2025-03-31', '2025-03-01', '2025-03-31'],
])('"%s" on %s is %s to %s', (preset, today, dateFrom, dateTo) => {
  expect(rangeForPreset(preset, today)).toEqual({ dateFrom, dateTo });
});

// The two moments lie around 05:00 in Santiago, where the business day turns: 04:59 still belongs
// to the 13th. On Easter Island it is about 03:00, so both are the 13th; in Tokyo it is about
// 17:00, so both are the 14th.
it.each([
  ['America/Santiago', '2025-03-13', '2025-03-14'],
  ['Pacific/Easter', '2025-03-13', '2025-03-13'],
  ['Asia/Tokyo', '2025-03-14', '2025-03-14'],
])('"Hoy" is the business day in %s, on whichever device', (timeZone, atNight, inTheMorning) => {
  const { client, wrapper } = createCache();
  // Puts the time zone where the hook looks when no branch is chosen.
  client.setQueryData(branchKeys.detail(null), { timeZone });
  for (const [now, day] of [
    ['2025-03-14T07:59Z', atNight],
    ['2025-03-14T08:01Z', inTheMorning],
  ] as const) {
    jest.useFakeTimers({ now: new Date(now) });
    const { result, unmount } = renderHook(() => useReportRange('today'), { wrapper });
    expect(result.current.params).toEqual({ dateFrom: day, dateTo: day });
    // The next moment needs a new mount, so that the hook starts from the new clock.
    unmount();
  }
  jest.useRealTimers();
});

// Years appear only when the two ends lie in different years.
it('names a range by its days', () => {
  const label = (dateFrom: string, dateTo: string) => rangeShortLabel({ dateFrom, dateTo });
  expect(label('2025-03-05', '2025-03-05')).toBe('5 mar');
  expect(label('2025-03-01', '2025-12-15')).toBe('1 mar – 15 dic');
  expect(label('2024-12-24', '2025-12-24')).toBe('24 dic 2024 – 24 dic 2025');
});

// Numbers and numeric strings go by their sign; empty, missing or non-numeric changes count as
// flat.
it.each([
  [12, 'up'],
  ['-0.5', 'down'],
  ['', 'flat'],
  [null, 'flat'],
  ['0', 'flat'],
  ['nuevo', 'flat'],
])('a change of %p is "%s"', (change, direction) => {
  expect(dirFromPct(change)).toBe(direction);
});

it('sends comparison only while it is on, and remembers the chosen days', () => {
  // In UTC this is already 02:59 on the 15th, so expecting the 14th below shows that the day is
  // not taken in UTC.
  jest.useFakeTimers({ now: new Date('2025-03-14T23:59-03:00') });
  const { client, wrapper } = createCache();
  const { result } = renderHook(() => useReportRange(), { wrapper });
  const month = { dateFrom: '2025-03-01', dateTo: '2025-03-14' };
  expect(result.current.params).toEqual(month);
  act(() => result.current.setCompare(true));
  expect(result.current.params).toEqual({ ...month, compare: true });
  act(() => result.current.setCompare(false));
  // Looks at the keys because toEqual treats a property set to undefined as if it were absent.
  expect(Object.keys(result.current.params)).toEqual(['dateFrom', 'dateTo']);

  act(() => result.current.setCustomRange('2024-12-28', '2025-01-03'));
  expect(result.current.params).toEqual({ dateFrom: '2024-12-28', dateTo: '2025-01-03' });
  // Choosing the same days again leaves the params unchanged, which would trigger no new request,
  // so the hook must invalidate the queries itself.
  const readAgain = jest.spyOn(client, 'invalidateQueries');
  act(() => result.current.setCustomRange('2024-12-28', '2025-01-03'));
  expect(readAgain).toHaveBeenCalledTimes(1);
  // The preset follows the given day while the custom days stay remembered beside it.
  const today = (day: string) => ({
    params: { dateFrom: day, dateTo: day },
    custom: { dateFrom: '2024-12-28', dateTo: '2025-01-03' },
  });
  act(() => result.current.setPreset('today'));
  expect(result.current).toMatchObject(today('2025-03-14'));
  // Left open over night.
  jest.setSystemTime(new Date('2025-03-15T05:01-03:00'));
  // Setting the system time fires no timers; they have to run before the hook can notice the new
  // day.
  act(() => jest.advanceTimersByTime(1000));
  expect(result.current).toMatchObject(today('2025-03-15'));
  jest.useRealTimers();
});

// Data is read anew when the next preset covers the same days as the one shown. On 7 January the
// month so far and the last seven days are both the 1st to the 7th; on the 8th the week begins on
// the 2nd, so they differ.
it.each<[string, ReportRangePreset, ReportRangePreset, boolean]>([
  ['2027-01-01', 'month', 'today', true],
  ['2027-01-07', 'month', 'week', true],
  ['2027-01-07', 'month', 'today', false],
  ['2027-01-08', 'week', 'month', false],
  ['2027-01-08', 'week', 'week', true],
])('on %s, after "%s", "%s" is read anew: %s', (day, shown, next, isReadAnew) => {
  jest.useFakeTimers({ now: new Date(`${day}T12:00-03:00`) });
  const { client, wrapper } = createCache();
  const { result } = renderHook(() => useReportRange(shown), { wrapper });
  const readAgain = jest.spyOn(client, 'invalidateQueries');
  act(() => result.current.setPreset(next));
  expect(result.current.preset).toBe(next);
  // Number turns the flag into the expected count of calls, 1 or 0.
  expect(readAgain).toHaveBeenCalledTimes(Number(isReadAnew));
  jest.useRealTimers();
});

it('picks a range by its two ends, in whichever order', () => {
  const [early, late] = ['2025-03-03', '2025-03-09'];
  const range = { start: early, end: late };
  expect(pickDay({}, late)).toEqual({ start: late });
  expect(pickDay({ start: late }, early)).toEqual(range);
  expect(pickDay({ start: early }, late)).toEqual(range);
  // The same day tapped twice is a complete range of one day.
  expect(pickDay({ start: early }, early)).toEqual({ start: early, end: early });
  expect(pickDay(range, '2025-03-05')).toEqual({ start: '2025-03-05' });

  expect(applyTitle({}, early)).toBe('Elegí las fechas');
  expect(applyTitle({ start: late }, early)).toBe('Elegí la fecha final');
  // Only the end outside the year of today, 2025 here, carries its year.
  expect(applyTitle({ start: '2024-12-28', end: '2025-01-03' }, early)).toBe(
    'Aplicar · 28 dic 2024 → 3 ene',
  );
});

// The rows cover a leap February, a month that begins on Monday and so has no gap, and steps
// across the new year in both directions.
it.each([
  // [month, empty places before its first day, days, month before, month after]
  ['2025-03', 5, 31, '2025-02-01', '2025-04-01'],
  ['2024-02', 3, 29, '2024-01-01', '2024-03-01'],
  ['2025-12', 0, 31, '2025-11-01', '2026-01-01'],
  ['2025-01', 2, 31, '2024-12-01', '2025-02-01'],
])('the calendar of %s', (month, gap, count, before, after) => {
  // Any day must stand for its whole month, so an early and a late one are tried; the 28th exists
  // in every month.
  for (const day of [`${month}-01`, `${month}-28`]) {
    const { gap: places, days } = daysOfMonth(day);
    expect([places, days.length, days.at(-1)]).toEqual([gap, count, `${month}-${count}`]);
    expect([monthBefore(day), monthAfter(day)]).toEqual([before, after]);
  }
});
