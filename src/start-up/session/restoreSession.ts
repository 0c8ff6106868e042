import { create } from 'zustand';
import { resolveAccountMode } from '@/core/api/accountMode';
import { refreshAccessToken } from '@/core/api/apiClient';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { shareSignIn } from '@/core/session/sharedSignIn';
import { tokenStore } from '@/core/session/tokenStore';
import { patiently } from '../patiently';
import { endBusinessSession } from './endBusinessSession';
import { whenUserStoreHydrated } from './whenUserStoreHydrated';

const useRestore = create(() => ({ hasFailedOffline: false }));

/** Whether nobody can tell yet if the stored session still holds. */
export const useDidSessionRestoreFailOffline = () =>
  useRestore(({ hasFailedOffline }) => hasFailedOffline);

/** Resolves as soon as the app can decide what to show; a refresh goes on to its end. */
export async function restoreSession(): Promise<void> {
  // What the device can't read now may still be there.
  const hasTokens = await tokenStore.getRefreshToken().then(Boolean, () => true);
  if (!hasTokens) {
    void resolveAccountMode();
    await clearOrphanUser();
    return;
  }
  const answer = patiently(refreshStoredSession());
  const isUsable = await Promise.race([answer, persistedSessionUsable()]);
  if (isUsable === false) await answer;
}

async function refreshStoredSession() {
  const { status } = await refreshAccessToken().catch(() => ({ status: 'transient' }));
  useRestore.setState({ hasFailedOffline: status === 'transient' });
  if (status !== 'auth-failed') return;
  await whenUserStoreHydrated();
  await endBusinessSession();
}

/** A user with grants can work before the service has answered, or without it. */
async function persistedSessionUsable() {
  await whenUserStoreHydrated();
  const { user, permissions } = useCurrentUserStore.getState();
  if (user) await shareSignIn(user.email);
  return user !== null && Object.keys(permissions).length > 0;
}

/** Without tokens, everything that a stored user did would fail. */
async function clearOrphanUser() {
  await patiently(whenUserStoreHydrated());
  const { user, clearUser } = useCurrentUserStore.getState();
  if (user) clearUser();
}
