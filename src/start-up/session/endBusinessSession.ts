import { accountTokenStore } from '@/core/session/accountTokenStore';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { tokenStore } from '@/core/session/tokenStore';
import { disconnectSocket } from '@/domain/realtime/socket';
import { navigationAdapter } from '../navigation/navigationAdapter';

/** The server has ended the session. The person's account, where there is one, stays signed in. */
export async function endBusinessSession() {
  const { user, clearUser } = useCurrentUserStore.getState();
  // Wrong codes and invitations are refused like a lost session, and whoever entered them stays there.
  if (!user && !tokenStore.getAccessToken()) return;
  disconnectSocket();
  await tokenStore.clear().catch(() => undefined);
  clearUser();
  navigationAdapter.navigate({
    to: accountTokenStore.hasSession() ? '/(auth)/businesses' : '/(auth)/login',
  });
}
