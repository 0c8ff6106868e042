/*
 * Signs a person in with Google, first to their account where that mode is on, otherwise straight
 * into a business. The account road ends in the caller's handler; the business road ends in a
 * session, in the sign-up screen or in an error that tells what to do. The profile is chosen once
 * and serves both roads, and it waits in a shared slot for the sign-up screen.
 */
import { router } from 'expo-router';
import { type AccountSession, accountApi, type MfaChallenge } from '@/core/api/accountApi';
import { resolveAccountMode } from '@/core/api/accountMode';
import { apiClient } from '@/core/api/apiClient';
import { establishSession } from '@/core/session/signIn';
import type { BusinessSession } from '@/core/session/types';
import { errorCodeOf } from '../rules/signInErrors';
import { type GoogleProfile, getGoogleProfile } from './googleProfile';
import { clearPendingGoogleIdToken, setPendingGoogleIdToken } from './pendingGoogleProfile';

type AccountAnswer = AccountSession | MfaChallenge;
export type OnAccountSession = (answer: AccountAnswer) => Promise<void>;

type BusinessAnswer =
  | ({ status: 'ok' } & BusinessSession)
  | { status: 'register_required' | 'mfa_required' | 'select_workspace' };

/** Without `onAccountSession` only the road straight into a business is taken. */
export async function signInWithGoogle(
  onAccountSession?: OnAccountSession,
  email?: string,
): Promise<void> {
  const profile = await getGoogleProfile(email);
  if (onAccountSession && (await resolveAccountMode()) === 'account') {
    const answer = await signInToAccount(profile);
    // A null answer falls through to the business road with the same profile, so Google isn't
    // asked again.
    if (answer) return onAccountSession(answer);
  }
  // Has to come before `continueWith`, which may open the sign-up screen, and that screen takes
  // the profile from the slot.
  setPendingGoogleIdToken(profile);
  await continueWith(await askForBusiness(profile));
}

const askForBusiness = ({ idToken }: GoogleProfile) =>
  apiClient.post('auth/google/token', { json: { idToken } }).json<BusinessAnswer>();

/** For somebody whom the service didn't know a moment ago: the business that they have opened or joined since. */
export async function findNewBusiness(profile: GoogleProfile): Promise<BusinessSession | null> {
  const answer = await askForBusiness(profile);
  return answer.status === 'ok' ? answer : null;
}

/** Null for the platform's own operators, who have no such account. */
async function signInToAccount(profile: GoogleProfile): Promise<AccountAnswer | null> {
  try {
    // The `await` is needed: without it a rejection would leave the function without passing
    // through the `catch`.
    return await accountApi.google(profile);
  } catch (error) {
    if (errorCodeOf(error) === 'ACCOUNT_PLATFORM_ADMIN') return null;
    throw error;
  }
}

async function continueWith(answer: BusinessAnswer) {
  switch (answer.status) {
    case 'ok': {
      // The status only chooses the branch, so it is dropped and the session alone is stored.
      const { status: _status, ...session } = answer;
      clearPendingGoogleIdToken();
      return establishSession(session);
    }
    case 'register_required':
      // The slot stays filled here, because the new screen needs the profile.
      return router.push('/(auth)/google-onboarding');
    case 'mfa_required':
      throw new Error('Tu cuenta tiene verificación en dos pasos. Por ahora ingresá desde la web.');
    case 'select_workspace':
      throw new Error('Tu cuenta pertenece a varios negocios. Por ahora seleccioná desde la web.');
  }
}
