/*
 * Runs the form for the second factor: it cleans the typed code, checks its length for the chosen
 * kind and sends it. One mutation covers both ways of checking, `submitCode` or the request in
 * `verifyLogin`, so pending state and errors work alike for either.
 */
import { useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import { apiClient } from '@/core/api/apiClient';
import { errorText } from '@/core/errors/errorText';
import type { BusinessSession } from '@/core/session/types';
import { useSteadyError } from '../kit/useSteadyError';
import { useHandleAuthSuccess } from '../useHandleAuthSuccess';

export type MfaChallengeOptions = {
  mfaChallengeToken: string;
  /** Checks the code itself. Without it the code finishes a sign-in to a business. */
  submitCode?: (code: string) => Promise<void>;
  /**
   * Not read here, only handed to `useHandleAuthSuccess` together with `prefill`.
   */
  next?: string;
  prefill?: string;
};

/**
 * The limits apply to the cleaned code, without blanks or hyphens.
 */
const AUTHENTICATOR_CODE = { minLen: 6, maxLen: 6 };
const BACKUP_CODE = { minLen: 8, maxLen: 10 };

export function useMfaChallengeFormState({
  mfaChallengeToken,
  submitCode,
  next,
  prefill,
}: MfaChallengeOptions) {
  const handleAuthSuccess = useHandleAuthSuccess(next, prefill);
  const [code, setCode] = useState('');
  const [usingBackup, setUsingBackup] = useState(false);
  const { minLen, maxLen } = usingBackup ? BACKUP_CODE : AUTHENTICATOR_CODE;
  const isValidLength = code.length >= minLen && code.length <= maxLen;

  async function verifyLogin(typed: string) {
    const json = { mfaChallengeToken, code: typed };
    // Awaited within the mutation, so the form stays pending until the session is dealt with, and
    // a failure there shows up as the form's error.
    await handleAuthSuccess(
      await apiClient.post('auth/login/mfa-verify', { json }).json<BusinessSession>(),
    );
  }

  const verification = useMutation({ mutationFn: submitCode ?? verifyLogin });
  const error = useSteadyError(
    verification.error && errorText(verification.error, { form: 'reason', log: false }),
    verification.isPending,
  );

  return {
    code,
    usingBackup,
    isValidLength,
    minLen,
    maxLen,
    error,
    isPending: verification.isPending,
    /** Pasted codes come with blanks and hyphens, so the field itself must not cut them. */
    onCodeChange(text: string) {
      // The cleaning has to come before the cut: "123 456" becomes "123456", while cutting to six
      // first would leave "123 45" and lose a digit.
      const typed = text.replace(/[^A-Za-z0-9]/g, '').slice(0, maxLen);
      setCode(usingBackup ? typed.toUpperCase() : typed);
    },
    onSubmit() {
      // The keyboard and the form get here even when the button is disabled, so both conditions
      // are checked again.
      if (isValidLength && !verification.isPending) verification.mutate(code);
    },
    toggleBackup() {
      // The code and the last error belong to the kind just left, so both go with it. Otherwise a
      // six-digit code would stand in the backup field.
      setUsingBackup(!usingBackup);
      setCode('');
      verification.reset();
    },
  };
}
