import type { AccountSession } from '@/core/api/accountApi';
import { queryClient } from '@/core/cache/queryClient';
import { accountKeys } from './accountProfile';
import { accountTokenStore } from './accountTokenStore';
import { hydrateUserFromLogin, useCurrentUserStore } from './currentUserStore';
import { shareSignIn } from './sharedSignIn';
import { tokenStore } from './tokenStore';
import type { BusinessSession } from './types';

/** The end of every road into a business. Whoever reacts to the new user finds the tokens stored. */
export async function establishSession(session: BusinessSession): Promise<void> {
  if (!session.accessToken || !session.user) {
    throw new Error('El servidor no abrió la sesión. Vuelve a intentar.');
  }
  const { user, isSessionOver, setActiveBranch, clearUser } = useCurrentUserStore.getState();
  // Work under way for another business must not go on with the tokens of this one, nor what somebody has left
  // on the screen with those of another person.
  const isOtherPlace = user && user.tenantId !== session.user.tenantId;
  const isLeftByOther = isSessionOver && user?.id !== session.user.id;
  if (isOtherPlace || isLeftByOther) clearUser();
  await tokenStore.persist(session.accessToken, session.refreshToken);
  // An account has said already whose it is.
  if (!accountTokenStore.hasSession()) await shareSignIn(session.user.email);
  if (user && user.id !== session.user.id) setActiveBranch(null);
  hydrateUserFromLogin(session);
}

/** The end of every road into an account, from which the person may then enter a business. */
export async function establishAccountSession(session: AccountSession): Promise<void> {
  const { accessToken, refreshToken, account, businesses } = session;
  await accountTokenStore.persist(accessToken, refreshToken);
  await shareSignIn(account.email);
  queryClient.setQueryData(accountKeys.me, { account, businesses });
}
