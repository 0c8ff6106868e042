/*
 * Lets a signed-in account accept an invitation, and sends others to sign in or up with the token
 * in the route. A success goes through the shared account entry; a refusal stays as error text,
 * except when the invitation turns out to be used by someone who already has a business.
 */
import { useMutation } from '@tanstack/react-query';
import { router } from 'expo-router';
import { accountApi } from '@/core/api/accountApi';
import { queryClient } from '@/core/cache/queryClient';
import { addToast } from '@/core/notices/addToast';
import { accountKeys, useAccountMe } from '@/core/session/accountProfile';
import { useHasAccountSession } from '@/core/session/accountTokenStore';
import { endAccountSession } from '@/core/session/signOut';
import { useAccountPhone } from '../businesses/useAccountPhone';
import { accountErrorText, errorCodeOf, isInvitationUsed } from '../rules/signInErrors';
import { useAccountEntry } from '../useAccountEntry';

export function useAccountInvite(token: string) {
  const hasAccount = useHasAccountSession();
  const me = useAccountMe(hasAccount);
  const { finish } = useAccountEntry();
  const acceptance = useMutation({
    mutationFn: async () => finish(await accountApi.acceptInvitation(token)),
    async onError(error) {
      // Other refusals just show their text and leave the person here.
      if (!isInvitationUsed(error)) return;
      // The used invitation may be this account's own, accepted earlier. If the profile can't be
      // read or lists no business, the error stays on the screen.
      const profile = await accountApi.me().catch(() => null);
      if (!profile?.businesses.length) return;
      // Stored before the navigation, so that the next screen finds the fresh list in the cache.
      queryClient.setQueryData(accountKeys.me, profile);
      addToast({ title: accountErrorText(error), description: 'Entra a tu negocio desde aquí.' });
      router.replace('/(auth)/businesses');
    },
  });
  const accept = () => acceptance.mutate();
  const accountPhone = useAccountPhone(accept);
  /** Whoever signs in or up comes back with it. */
  const params = { invite: token };
  return {
    hasAccount,
    email: hasAccount ? me.data?.account.email : undefined,
    accept,
    isAccepting: acceptance.isPending,
    error: acceptance.error && accountErrorText(acceptance.error),
    /** Accounts made with Google have none, and only here can whoever was invited add it. */
    asksForPhone: errorCodeOf(acceptance.error) === 'ACCOUNT_PHONE_REQUIRED',
    accountPhone,
    goLogin: () => router.push({ pathname: '/(auth)/login', params }),
    goSignUp: () => router.push({ pathname: '/(auth)/sign-up', params }),
    async switchAccount() {
      // Awaited, so that the login opens after the old session has ended.
      await endAccountSession();
      router.replace({ pathname: '/(auth)/login', params });
    },
  };
}
