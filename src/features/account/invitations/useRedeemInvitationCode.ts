import { useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import type { BusinessSession } from '@/core/session/types';
import { sendAgainIfInDoubt } from '@/core/writes/inDoubt';
import { takeStep } from '@/core/writes/takeStep';
import { findNewBusiness } from '../google/signInWithGoogle';
import { PASSWORD_GC_TIME } from '../login/useLogin';
import { explainIfUsed } from '../rules/signInErrors';

type NewMember = {
  shortCode: string;
  firstName: string;
  lastName: string;
  phone?: string;
  password: string;
};
/** Google gives no names for some of its accounts. */
type GoogleMember = { shortCode: string; idToken: string; firstName?: string; lastName?: string };

const mutationKey = ['invitations', 'redeem-code'];

/** Makes a new person a member of the business that gave out the code, and signs them in there. */
export const useRedeemInvitationCode = (signIn: (session: BusinessSession) => Promise<void>) =>
  useMutation({
    mutationKey,
    mutationFn: async (member: NewMember | GoogleMember) => signIn(await redeem(member)),
    gcTime: PASSWORD_GC_TIME,
  });

/** A code serves once: whoever is refused may have used it a moment ago, without hearing of it. */
function redeem(member: NewMember | GoogleMember) {
  const send = () =>
    apiClient.post('invitations/redeem-code', { json: member }).json<BusinessSession>();
  if ('idToken' in member) return takeStep({ send, read: () => findNewBusiness(member) });
  return sendAgainIfInDoubt(send).catch((error) => {
    throw explainIfUsed(error);
  });
}

/** Also true before a screen has had the time to show it. */
export const isRedeemingInvitationCode = () => queryClient.isMutating({ mutationKey }) > 0;
