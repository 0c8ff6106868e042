/*
 * Checks that an open till stays with its branch when the cashier changes to another one. Each
 * case then ends the cashier's turn in its own way, through the hook of clearUser or through a
 * change of the user's id.
 */
import '@/core/device/writeBehindStorage';
import { changeBranch } from '@/core/session/changeBranch';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { User } from '@/core/session/types';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { PosSession } from '@/domain/open-till/types';
import './branchChange';

const become = (id: string) => useCurrentUserStore.setState({ user: { id } as User });

it.each([
  ['signed out', () => useCurrentUserStore.getState().clearUser()],
  ['somebody else signed in', () => become('waiter')],
])('leaves a till with its branch, and finds it there again until %s', async (_case, end) => {
  const tillId = () => useSessionStore.getState().activeSession?.id;
  become('cashier');
  useCurrentUserStore.getState().setActiveBranch('center');
  useSessionStore.setState({ activeSession: { id: 'till', locationId: 'center' } as PosSession });
  await changeBranch('beach');
  expect(tillId()).toBeUndefined();
  await changeBranch('center');
  expect(tillId()).toBe('till');

  // The till is set aside under "center" when the turn ends, so coming back must not bring it out
  // again.
  await changeBranch('beach');
  end();
  await changeBranch('center');
  expect(tillId()).toBeUndefined();
});
