/*
 * Tests how a status turns into steps, progress and the place to resume, and then that finishing a
 * set-up reaches the screen's cached status. The first tests are pure and vary one complete
 * status; the last runs the real hooks against the demo and needs a shift, which is ended
 * afterwards.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { startTestShift } from '#tests/startTestShift';
import { useBranchSetupStatus, useCompleteBranchSetup } from './branchSetupQueries';
import {
  type BranchSetupStatus,
  essentialsComplete,
  resolveProgress,
  resolveResumeStep,
  resolveSteps,
} from './branchSetupSteps';

/**
 * Every step that counts is done, yet setupCompletedAt is null: the table below shows that this
 * gives 7 of 7 and resumes at 'done'.
 */
const ready: BranchSetupStatus = {
  branchId: 'b1',
  branchName: 'Centro',
  setupCompletedAt: null,
  location: { hasAddress: true, hasOpeningHours: true },
  identity: { hasTicketHeader: true },
  tax: { hasDefaultRate: true },
  payments: { acceptedAtBranch: 2, onlineEnabled: 0 },
  online: { acceptsOrders: false },
  printing: { printerCount: 1 },
};
const noHours = { hasAddress: true, hasOpeningHours: false };
const noPrinter = { printerCount: 0 };

// The second case lacks identity, hours and printer: 7 - 3 = 4 done, and identity comes first as
// the essential one. The last case has a completion date and still resumes at 'online', because
// the date belongs to the 'done' step, which is left out of the work.
it.each<[string, BranchSetupStatus | undefined, string, number, boolean]>([
  ['nothing is known', undefined, 'done', 0, true],
  ['all is done but nobody said so', ready, 'done', 7, true],
  [
    'something essential is missing',
    { ...ready, identity: { hasTicketHeader: false }, location: noHours, printing: noPrinter },
    'identity',
    4,
    false,
  ],
  [
    'only extras are missing',
    { ...ready, location: noHours, printing: noPrinter },
    'hours',
    5,
    true,
  ],
  [
    'the store takes orders that nobody can pay',
    { ...ready, online: { acceptsOrders: true }, setupCompletedAt: '2026-01-01T00:00:00Z' },
    'online',
    6,
    true,
  ],
])('when %s', (_, status, resumeStep, done, isComplete) => {
  expect(resolveResumeStep(status)).toBe(resumeStep);
  expect(resolveProgress(status)).toEqual({ done, total: 7 });
  expect(essentialsComplete(status)).toBe(isComplete);
});

it('tells steps that are open from those of which nothing is known', () => {
  const doneOf = (status?: BranchSetupStatus) => resolveSteps(status).map(({ done }) => done);
  expect(doneOf()).toEqual(Array(9).fill(null));
  // The null is 'service', which has no isDone; the closing false is 'done', as nobody has
  // finished this set-up.
  expect(doneOf(ready)).toEqual([true, true, true, true, null, true, true, true, false]);
});

let shift: Awaited<ReturnType<typeof startTestShift>> | undefined;
afterEach(() => shift?.end());

it('shows the set-up as finished with the answer that finished it', async () => {
  shift = await startTestShift();
  const branch = shift.demo.state.branches.get(BRANCHES.center);
  if (branch) branch.setupCompletedAt = null;
  const { result } = renderHook(
    () => ({ status: useBranchSetupStatus(BRANCHES.center), complete: useCompleteBranchSetup() }),
    { wrapper: shift.wrapper },
  );
  const completedAt = () => result.current.status.data?.setupCompletedAt;
  // Null, not undefined: this waits until the first status has been read.
  await waitFor(() => expect(completedAt()).toBeNull());
  // What was read before arrives after.
  const old = { status: 200, body: result.current.status.data };
  shift.demo.switches.add({ path: '**/setup-status', delayMs: 200, answer: old });
  // Started before the completion and answered 200 ms later with the unfinished status, so it
  // would overwrite the new one unless it is cancelled.
  const reading = result.current.status.refetch();
  await act(() => result.current.complete.mutateAsync(BRANCHES.center));
  await act(() => reading);
  await waitFor(() => expect(completedAt()).toEqual(expect.any(String)));
});
