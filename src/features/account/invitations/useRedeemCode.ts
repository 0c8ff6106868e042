/*
 * Keeps what is typed into the code form, decides when it may be sent and sends it cleaned up. A
 * successful redemption goes on to the shared sign-in handler.
 */
import { useState } from 'react';
import { errorText } from '@/core/errors/errorText';
import { useHandleAuthSuccess } from '../useHandleAuthSuccess';
import { isRedeemingInvitationCode, useRedeemInvitationCode } from './useRedeemInvitationCode';

/**
 * Counted after trimming: " ABC12 " has 5 characters left and is refused.
 */
const MIN_CODE_LENGTH = 6;
/**
 * Counted untrimmed, as the password is sent exactly as typed.
 */
const MIN_PASSWORD_LENGTH = 8;

export function useRedeemCode(initialCode: string) {
  const handleAuthSuccess = useHandleAuthSuccess();
  const redemption = useRedeemInvitationCode(handleAuthSuccess);
  const [form, setForm] = useState({
    shortCode: initialCode,
    firstName: '',
    lastName: '',
    password: '',
  });
  const shortCode = form.shortCode.trim();
  const firstName = form.firstName.trim();
  const canSubmit =
    shortCode.length >= MIN_CODE_LENGTH &&
    firstName !== '' &&
    form.password.length >= MIN_PASSWORD_LENGTH;
  return {
    form,
    // Merges into the latest state, so two changes before a render both survive.
    setForm: (changes: Partial<typeof form>) => setForm((typed) => ({ ...typed, ...changes })),
    canSubmit,
    error: redemption.error && errorText(redemption.error, { form: 'reason', log: false }),
    isPending: redemption.isPending,
    submit() {
      // Two submits can come before a render, when isPending here would still be false.
      if (!canSubmit || isRedeemingInvitationCode()) return;
      redemption.mutate({
        shortCode: shortCode.toUpperCase(),
        firstName,
        lastName: form.lastName.trim(),
        password: form.password,
      });
    },
  };
}
