/*
 * Runs the report hooks against a demo service to check what they keep, fill in and ask for. One
 * shift serves all the tests, with its branch, user and switches, so whatever a test leaves
 * changed is handed on to the next. The last one ends under another user.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { startTestShift } from '#tests/startTestShift';
import { businessDateAt } from '@/core/dates/calendarDate';
import { changeBranch } from '@/core/session/changeBranch';
import type { ReportRangeParams } from './periodReport';
import { useMarginReport } from './useMarginReport';
import { useSalesByBranch } from './useSalesByBranch';
import { useSalesTrend } from './useSalesTrend';
import { useZReport } from './useZReport';

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeAll(async () => {
  shift = await startTestShift();
});
afterAll(() => shift.end());

// Until five in the morning it is still the evening before.
const date = businessDateAt(Date.now(), 5, 'America/Santiago');
const today = { dateFrom: date, dateTo: date };

it('a report left open never shows the figures of the branch before', async () => {
  const { result, rerender } = renderHook(
    (params: ReportRangeParams) => useSalesTrend({ ...params, groupBy: 'day' }).data?.totals,
    { wrapper: shift.wrapper, initialProps: today },
  );
  await waitFor(() => expect(result.current?.orderCount).toBe(2));
  // The last figures stay while those of another period load …
  shift.demo.switches.add({ path: 'reports/sales-trend', lose: 'silence', times: 9 });
  // The new first day makes a new key whose request gets no answer, so a count of 2 can only come
  // from the period before.
  rerender({ ...today, dateFrom: '2025-01-01' });
  expect(result.current?.orderCount).toBe(2);

  // … but not in another branch, however long its own take.
  act(() => void changeBranch(BRANCHES.beach));
  // The branch is part of the key that kept figures must match, so nothing stands in here.
  await waitFor(() => expect(result.current).toBeUndefined());
  shift.demo.switches.clear();
  await act(() => changeBranch(BRANCHES.center));
  await waitFor(() => expect(result.current?.orderCount).toBe(2));
  await act(() => changeBranch(BRANCHES.beach));
  // 0 is this branch's own answer; figures held over would still say 2.
  await waitFor(() => expect(result.current?.orderCount).toBe(0));
  await act(() => changeBranch(BRANCHES.center));
});

it('stands what the service leaves out', async () => {
  // One part is missing, one is null and one is there: totals becomes {}, rows becomes [], and
  // coverage keeps its 2.
  const body = { ...today, coverage: { linesMissingCost: 2 }, rows: null };
  shift.demo.switches.add({ path: 'reports/margin', answer: { status: 200, body } });
  const { result } = renderHook(() => useMarginReport({ ...today, groupBy: 'product' }), {
    wrapper: shift.wrapper,
  });
  await waitFor(() => expect(result.current.data).toEqual({ ...body, totals: {}, rows: [] }));
});

it('says at once that a day has no closing', async () => {
  // Empties the list of calls, so that the one below holds this report's alone.
  shift.takeCalls();
  const closing = renderHook(() => useZReport({ date }), { wrapper: shift.wrapper });
  await waitFor(() => expect(closing.result.current.isError).toBe(true));
  // With retries the error would come only after several calls, and the list would be longer.
  expect(shift.takeCalls()).toEqual(['GET reports/z-report']);
});

it('compares a manager’s branch with none whose reports she may not read', async () => {
  const readNames = async () => {
    const { result } = renderHook(() => useSalesByBranch(today), { wrapper: shift.wrapper });
    await waitFor(() => expect(result.current.isSuccess).toBe(true));
    return result.current.data?.rows.map(({ locationName }) => locationName).sort();
  };
  expect(await readNames()).toEqual(['Boldo Centro', 'Boldo Concón']);
  await shift.handOver('encargada@boldo.test');
  expect(await readNames()).toEqual(['Boldo Centro']);
});
