/*
 * Creates a branch whose request is sent twice, enters it at once, and expects the warning about
 * the duplicate to reach the user all the same. It also checks that the creation renews the access
 * token.
 */
import '@/core/device/writeBehindStorage';
import { waitFor } from '@testing-library/react-native';
import { repeatPosts } from '#tests/repeatPosts';
import { startTestShift } from '#tests/startTestShift';
import { setToastAdapter } from '@/core/notices/addToast';
import { changeBranch } from '@/core/session/changeBranch';
import { runMutation } from '@/core/writes/runMutation';
import { branchWrites } from './branchQueries';

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

test('people hear of a branch that was created twice, although they are in it before anybody could look', async () => {
  const say = jest.fn();
  setToastAdapter({ add: say });
  // Holds back the branch list by 300 ms, so the duplicate can't be discovered before the change
  // of branch below.
  shift.demo.switches.add({ method: 'GET', path: 'branches', delayMs: 300, times: 9 });
  const twice = repeatPosts(1);
  const { id } = await runMutation(branchWrites.create, { name: 'Ñuñoa' });
  twice.mockRestore();
  // Permissions may name single branches: the old ones would keep the creator out of the new one.
  expect(shift.takeCalls()).toContain('POST auth/refresh');
  // The warning has to outlast this change, so it is awaited only afterwards.
  await changeBranch(id);
  await waitFor(() => expect(say).toHaveBeenCalled());
  expect(say.mock.lastCall?.[0].title).toBe('“Ñuñoa” aparece dos veces');
});
