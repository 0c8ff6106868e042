import { useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import { accountApi } from '@/core/api/accountApi';
import { addToast } from '@/core/notices/addToast';
import { accountErrorText, errorCodeOf } from '../rules/signInErrors';
import type { useAccountEntry } from '../useAccountEntry';
import { useCooldown } from './useCooldown';

export const CODE_LENGTH = 6;
const RESEND_COOLDOWN_S = 60;
const RESEND_NOTICE = 'resend';

type VerifyEmailOptions = {
  email: string;
  verificationToken: string;
  entry: ReturnType<typeof useAccountEntry>;
};

export function useVerifyEmail({ email, verificationToken, entry }: VerifyEmailOptions) {
  const [code, setCode] = useState('');
  const cooldown = useCooldown(RESEND_COOLDOWN_S);

  const verification = useMutation({
    mutationFn: async (typed: string) =>
      entry.continueFromSession(await accountApi.verifyEmail(email, typed, verificationToken)),
    onError(error) {
      if (errorCodeOf(error) === 'ACCOUNT_CODE_INVALID') setCode('');
    },
  });
  const resending = useMutation({
    mutationFn: () => accountApi.resendCode(email),
    onSuccess() {
      cooldown.restart();
      addToast({
        color: 'success',
        title: 'Te mandamos un código nuevo',
        description: email,
        dedupeKey: RESEND_NOTICE,
      });
      // The earlier code may have arrived after all, and is being checked.
      if (verification.isPending) return;
      verification.reset();
      setCode('');
    },
    onError: (error) =>
      addToast({
        color: 'danger',
        title: 'No se pudo reenviar',
        description: accountErrorText(error),
        dedupeKey: RESEND_NOTICE,
      }),
  });

  return {
    code,
    /** The last digit sends the code. */
    onChangeCode(text: string) {
      setCode(text);
      if (verification.isError) verification.reset();
      if (text.length === CODE_LENGTH && !verification.isPending) verification.mutate(text);
    },
    isVerifying: verification.isPending,
    error: verification.error && accountErrorText(verification.error),
    invalid: verification.isError,
    resend() {
      if (cooldown.left === 0 && !resending.isPending) resending.mutate();
    },
    isResending: resending.isPending,
    cooldown: cooldown.left,
  };
}
