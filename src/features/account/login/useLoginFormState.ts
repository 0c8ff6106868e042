/*
 * Holds the state of the login form and leads one press through two possible roads. signIn first
 * offers the email and password to the account service; if that does not take care of them,
 * useLogin signs straight into a business. The steps that may follow, a choice of business or a
 * second factor, are read from the mutations' own data and not copied into state. That is why old
 * answers must be reset before a new attempt.
 */
import { useMutation } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { accountApi, isVerificationRequired } from '@/core/api/accountApi';
import { resolveAccountMode } from '@/core/api/accountMode';
import type { User } from '@/core/session/types';
import { useGoogleLogin } from '../google/useGoogleLogin';
import { useFailureToast } from '../kit/useFailureToast';
import { errorCodeOf, formatGoogleError, formatLoginError } from '../rules/signInErrors';
import { useAccountEntry } from '../useAccountEntry';
import { setPendingPassword } from '../verify-email/pendingPassword';
import { getMfaChallenge, getWorkspaceSelector } from './loginAnswer';
import { type LoginValues, loginErrors } from './loginErrors';
import { PASSWORD_GC_TIME, useLogin } from './useLogin';

export type LoginOptions = { next?: string; prefill?: string; invite?: string };

/** Who goes on where their session has ended. */
type Returning = { returning?: Pick<User, 'email' | 'tenantId'> };

export function useLoginFormState({ next, prefill, invite, returning }: LoginOptions & Returning) {
  const [values, setValues] = useState({ email: returning?.email ?? '', password: '' });
  const [isTried, setIsTried] = useState(false);
  // Set only for someone coming back to a known business; signIn then makes the choice for them.
  const tenantId = returning?.tenantId;
  const accountEntry = useAccountEntry({ next, prefill, invite, tenantId });
  const { loginMutation, selectWorkspaceMutation } = useLogin(next, prefill);
  const failure = useFailureToast();

  /** Answers whether the account took care of the sign-in. */
  async function signInToAccount({ email, password }: LoginValues): Promise<boolean> {
    // False here is no failure: it sends the same email and password down the other road.
    if ((await resolveAccountMode()) !== 'account') return false;
    // This one refusal becomes null, so the sign-in goes on to useLogin. Other errors are thrown
    // again and end the attempt.
    const answer = await accountApi.login(email, password).catch((error) => {
      if (errorCodeOf(error) === 'ACCOUNT_PLATFORM_ADMIN') return null;
      throw error;
    });
    if (!answer) return false;
    if (isVerificationRequired(answer)) {
      // The password is put aside before the page changes and kept out of the params, which
      // expo-router shows in the address on the web.
      setPendingPassword(answer.email, password);
      const params = {
        email: answer.email,
        vt: answer.verificationToken,
        ...(invite && { invite }),
      };
      router.push({ pathname: '/(auth)/verify-email', params });
    } else await accountEntry.continueFromSession(answer);
    return true;
  }

  // Wraps both roads, so the form has one pending flag and one error. The inner calls use
  // mutateAsync because plain mutate would neither be waited for nor pass its failure on to here.
  const signIn = useMutation({
    mutationFn: async (typed: LoginValues) => {
      if (await signInToAccount(typed)) return;
      const selector = getWorkspaceSelector(await loginMutation.mutateAsync(typed));
      // Without a selector the login is complete or awaits a second factor. With one but no
      // tenantId, signIn ends here and the list of businesses appears, since loginMutation.data
      // still holds it.
      if (!selector || !tenantId) return;
      const { selectorToken } = selector;
      await selectWorkspaceMutation.mutateAsync({ selectorToken, tenantId });
    },
    onError: (error) => failure.tell('No se pudo iniciar sesión', formatLoginError(error)),
    onSuccess: failure.clear,
    gcTime: PASSWORD_GC_TIME,
  });
  const googleLogin = useGoogleLogin(
    accountEntry.continueFromSession,
    (error) => failure.tell('No se pudo continuar con Google', formatGoogleError(error)),
    returning?.email,
  );

  /** An old choice of business or second factor must not outlive the attempt that led to it. */
  function forgetAnswers() {
    // The selector and the challenge are derived from this data, so leaving it would show the step
    // of an earlier attempt.
    loginMutation.reset();
    selectWorkspaceMutation.reset();
    accountEntry.clearMfa();
  }

  // Worked out on every render, even before they are shown, because onSubmit relies on them.
  const errors = loginErrors(values);
  return {
    values,
    // Merges, so each field passes only its own key and leaves the other as typed.
    setValues: (changes: Partial<LoginValues>) => setValues((typed) => ({ ...typed, ...changes })),
    /** None before the first attempt; from then on they follow what is typed. */
    errors: isTried ? errors : {},
    workspaceSelector: getWorkspaceSelector(loginMutation.data),
    mfaChallenge:
      getMfaChallenge(selectWorkspaceMutation.data) ??
      getMfaChallenge(loginMutation.data) ??
      accountEntry.mfaChallenge,
    mfaSubmit: accountEntry.mfaSubmit,
    /** From an account that is signed in already. */
    enterBusiness: accountEntry.enter,
    submitError: signIn.error,
    isSubmitting: signIn.isPending,
    googleLogin,
    selectWorkspaceMutation,
    onSubmit() {
      // Comes before the early return, so a first press that is refused still brings the errors to
      // light. A password of 5 characters, for instance, shows its message and sends no request.
      setIsTried(true);
      if (signIn.isPending || Object.keys(errors).length > 0) return;
      forgetAnswers();
      signIn.mutate(values);
    },
    // Clears answers and errors but keeps what was typed.
    resetLogin() {
      forgetAnswers();
      signIn.reset();
    },
  };
}
