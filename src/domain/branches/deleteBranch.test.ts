/*
 * Runs the delete mutation against a test shift with demo branches and checks both the workspace
 * list and the active branch in the user store. Deletion happens twice, first for a branch the
 * user isn't in and then for the active one, so the order of the steps matters.
 */
import '@/core/device/writeBehindStorage';
import { useMutation } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { collectUndo } from '#tests/collectUndo';
import { startTestShift } from '#tests/startTestShift';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { branchWrites, useMyWorkspaces } from './branchQueries';

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

it('whoever deletes the branch they work in leaves it, and can still restore it', async () => {
  const undo = collectUndo();
  const { result } = renderHook(
    () => ({
      mine: useMyWorkspaces(),
      remove: useMutation(branchWrites.remove),
    }),
    { wrapper: shift.wrapper },
  );
  // Reads the store anew on each call, so it sees the branch after a mutation and not a snapshot.
  const activeBranch = () => useCurrentUserStore.getState().activeBranchId;
  const branches = () => result.current.mine.data?.items.map(({ branchId }) => branchId);
  await waitFor(() => expect(branches()).toContain(BRANCHES.beach));

  await act(() => result.current.remove.mutateAsync(BRANCHES.beach));
  expect(activeBranch()).toBe(BRANCHES.center);
  await act(() => result.current.remove.mutateAsync(BRANCHES.center));
  expect(activeBranch()).toBeNull();
  await waitFor(() => expect(branches()).toEqual([]));
  // Only the center comes back; the beach, deleted earlier, stays out of the list.
  act(undo);
  await waitFor(() => expect(branches()).toEqual([BRANCHES.center]));
});
