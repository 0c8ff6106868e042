import '@/core/device/writeBehindStorage';
import { changeBranch } from '@/core/session/changeBranch';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { PosSession } from '@/domain/open-till/types';
import './branchChange';

it('leaves a till with its branch, and finds it there again, but for the next person', async () => {
  const tillId = () => useSessionStore.getState().activeSession?.id;
  useCurrentUserStore.getState().setActiveBranch('center');
  useSessionStore.setState({ activeSession: { id: 'till', locationId: 'center' } as PosSession });
  await changeBranch('beach');
  expect(tillId()).toBeUndefined();
  await changeBranch('center');
  expect(tillId()).toBe('till');

  await changeBranch('beach');
  useCurrentUserStore.getState().clearUser();
  await changeBranch('center');
  expect(tillId()).toBeUndefined();
});
