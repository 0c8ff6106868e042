import { useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import type { BusinessSession } from '@/core/session/types';
import { PASSWORD_GC_TIME } from '../login/useLogin';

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
    mutationFn: async (member: NewMember | GoogleMember) =>
      signIn(
        await apiClient.post('invitations/redeem-code', { json: member }).json<BusinessSession>(),
      ),
    gcTime: PASSWORD_GC_TIME,
  });

/** Also true before a screen has had the time to show it. */
export const isRedeemingInvitationCode = () => queryClient.isMutating({ mutationKey }) > 0;
