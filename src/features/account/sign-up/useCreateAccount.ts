/*
 * Holds the draft of a new account, checks it and registers it, then leads to the e-mail
 * verification route. The request goes through takeStepByPassword, which is also given a login
 * with the same password as a way to look up the account. Errors are worked out on each render but
 * handed out from the first attempt on.
 */
import { useMutation } from '@tanstack/react-query';
import { router } from 'expo-router';
import { useState } from 'react';
import { type AccountDraft, accountApi, isVerificationRequired } from '@/core/api/accountApi';
import { draftErrors, EMPTY_DRAFT } from '../rules/accountDraft';
import { toE164 } from '../rules/chileanMobile';
import { accountErrorText, errorCodeOf } from '../rules/signInErrors';
import { takeStepByPassword } from '../takeStepByPassword';
import { setPendingPassword } from '../verify-email/pendingPassword';

export function useCreateAccount({ invite }: { invite?: string }) {
  const [draft, setDraft] = useState(EMPTY_DRAFT);
  const [isTried, setIsTried] = useState(false);
  const registration = useMutation({
    mutationFn: () =>
      takeStepByPassword({
        attempt: `account of ${draft.email.trim().toLowerCase()}`,
        send: () => accountApi.register({ ...draft, phone: toE164(draft.phone) }),
        isEcho: isEmailTaken,
        // The new account already asks for its code.
        async read() {
          // A login that asks for verification brings an email and a token just as a registration
          // does, so onSuccess serves both; another answer becomes null.
          const answer = await accountApi.login(draft.email, draft.password);
          return isVerificationRequired(answer) ? answer : null;
        },
      }),
    onSuccess({ email, verificationToken: vt }) {
      // Set before the route changes, so that it is in place when the verification page opens; the
      // password stays out of the route's params.
      setPendingPassword(email, draft.password);
      router.push({
        pathname: '/(auth)/verify-email',
        params: { email, vt, ...(invite && { invite }) },
      });
    },
  });
  const errors = draftErrors(draft);
  const { error, isPending } = registration;
  return {
    draft,
    set(changes: Partial<AccountDraft>) {
      setDraft((typed) => ({ ...typed, ...changes }));
      // Typing takes away the last refusal, which was about the draft as it stood before.
      if (error) registration.reset();
    },
    /** None before the first attempt; from then on they follow what is typed. */
    errors: isTried ? errors : {},
    submit() {
      setIsTried(true);
      // The pending check keeps a second press from registering again while the first request
      // runs.
      if (Object.keys(errors).length === 0 && !isPending) registration.mutate();
    },
    isPending,
    error: error && accountErrorText(error),
    emailTaken: isEmailTaken(error),
  };
}

const isEmailTaken = (error: unknown) => errorCodeOf(error) === 'ACCOUNT_EMAIL_TAKEN';
