/*
 * Accepts an invitation with a Google profile and signs the person in to the business that
 * answers. The profile is fetched once, before the request, so a repeated send carries the same
 * body.
 */
import { useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { establishSession } from '@/core/session/signIn';
import type { BusinessSession } from '@/core/session/types';
import { sendAgainIfInDoubt } from '@/core/writes/inDoubt';
import { getGoogleProfile } from '../google/googleProfile';
import { useFailureToast } from '../kit/useFailureToast';
import { explainIfUsed, formatLoginError } from '../rules/signInErrors';

export function useAcceptInvite(token: string) {
  const failure = useFailureToast();
  const acceptance = useMutation({
    mutationFn: async () => {
      const json = await getGoogleProfile();
      // Encoding keeps a token with a slash or question mark within one path segment.
      const path = `invitations/${encodeURIComponent(token)}/accept`;
      const accept = () => apiClient.post(path, { json }).json<BusinessSession>();
      const session = await sendAgainIfInDoubt(accept).catch((error) => {
        // Throwing again keeps the mutation failed; a returned error would go on as a session.
        throw explainIfUsed(error);
      });
      await establishSession(session);
    },
    onError: (error) => failure.tell('No se pudo aceptar la invitación', formatLoginError(error)),
  });
  return {
    accept: () => acceptance.mutate(),
    isPending: acceptance.isPending,
    error: formatLoginError(acceptance.error),
  };
}
