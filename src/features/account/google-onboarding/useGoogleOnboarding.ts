/*
 * Takes the Google profile left by the sign-in and uses it to register a business or redeem an
 * invitation code. Both ways hand the session they get to `establishSession`. The profile has to
 * be taken before either action does anything.
 */
import { useMutation } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { apiClient } from '@/core/api/apiClient';
import { establishSession } from '@/core/session/signIn';
import type { BusinessSession } from '@/core/session/types';
import { takeStep } from '@/core/writes/takeStep';
import type { GoogleProfile } from '../google/googleProfile';
import { takePendingGoogleProfile } from '../google/pendingGoogleProfile';
import { findNewBusiness } from '../google/signInWithGoogle';
import { useRedeemInvitationCode } from '../invitations/useRedeemInvitationCode';
import { NEW_BUSINESS_PLACE } from '../newBusinessPlace';
import { refusalText } from '../rules/signInErrors';

/** Finishes the sign-in of a person whom Google knows and the service doesn't. */
export function useGoogleOnboarding() {
  // Undefined means not looked up yet, null means there was none. Taking it empties the shared
  // slot, so from then on this state holds it.
  const [profile, setProfile] = useState<GoogleProfile | null>();
  // Not while rendering: React may throw a rendering away, and the profile with it.
  useEffect(() => setProfile(takePendingGoogleProfile()), []);

  const creation = useMutation({
    // The name is split off so that `person` holds just the identity, which is also what
    // `findNewBusiness` needs to look for a business already registered.
    mutationFn: async ({ name, ...person }: GoogleProfile & { name: string }) => {
      const json = { ...person, tenantName: name.trim(), ...NEW_BUSINESS_PLACE };
      await establishSession(
        await takeStep({
          send: () => apiClient.post('auth/register-with-google', { json }).json<BusinessSession>(),
          read: () => findNewBusiness(person),
        }),
      );
    },
  });
  const joining = useRedeemInvitationCode(establishSession);
  return {
    /** Undefined until the screen stands. */
    hasToken: profile === undefined ? undefined : profile !== null,
    createBusiness(name: string) {
      if (profile) creation.mutate({ name, ...profile });
    },
    joinByCode(code: string) {
      // Case and outer spaces don't matter: " mesa4k7p " is sent as "MESA4K7P".
      if (profile) joining.mutate({ shortCode: code.trim().toUpperCase(), ...profile });
    },
    isPending: creation.isPending || joining.isPending,
    error: refusalText(creation.error ?? joining.error),
  };
}
