/*
 * Notes where to land before the business session is established, so that the destination is
 * already there when the session starts. Where establishing fails, the landing is withdrawn and
 * the error goes on to the caller.
 */
import type { Href } from 'expo-router';
import { establishSession } from '@/core/session/signIn';
import type { BusinessSession, User } from '@/core/session/types';
import { setAuthLanding } from './authLanding';
import { safeInternalNext } from './safeInternalNext';

/** Ends every sign-in to a business that was begun on one of the sign-in screens. */
export const useHandleAuthSuccess =
  (next?: string, prefill?: string) =>
  async (session: BusinessSession): Promise<void> => {
    setAuthLanding(landingOf(session.user, next, prefill));
    try {
      await establishSession(session);
    } catch (error) {
      setAuthLanding();
      throw error;
    }
  };

function landingOf(user: User, next?: string, prefill?: string): Href {
  if (user?.userType === 'SUPER_ADMIN') return '/';
  const pathname = safeInternalNext(next);
  // The prefill is dropped here too, as it only travels with an accepted `next`.
  if (!pathname) return '/select-branch';
  return prefill ? { pathname, params: { prefill } } : pathname;
}
