import { accountTokenStore } from '@/core/session/accountTokenStore';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { tokenStore } from '@/core/session/tokenStore';
import { disconnectSocket } from '@/domain/live/realtime/socket';
import { navigationAdapter } from '../navigation/navigationAdapter';

/** The server has ended the session. The person's account, where there is one, stays signed in. */
export async function endBusinessSession() {
  disconnectSocket();
  await tokenStore.clear().catch(() => undefined);
  const { user, clearUser } = useCurrentUserStore.getState();
  // Whoever has not entered the business may stay where they are, for instance at an invitation.
  if (!user) return;
  clearUser();
  navigationAdapter.navigate({
    to: accountTokenStore.hasSession() ? '/(auth)/businesses' : '/(auth)/login',
  });
}
