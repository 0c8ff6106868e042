/*
 * Holds the phone field of an account and saves it. Typed text is reduced to local digits, checked
 * as a Chilean mobile and converted to E.164 only when it is sent.
 */
import { useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import { accountApi } from '@/core/api/accountApi';
import { queryClient } from '@/core/cache/queryClient';
import { accountKeys } from '@/core/session/accountProfile';
import { isClMobile, localPhoneDigits, toE164 } from '../rules/chileanMobile';
import { accountErrorText } from '../rules/signInErrors';

/** The mobile number without which an account neither opens nor joins a business. */
export function useAccountPhone(onSaved?: () => void) {
  const [phone, setPhone] = useState('');
  const saving = useMutation({
    mutationFn: () => accountApi.updateMe({ phone: toE164(phone) }),
    onSuccess(profile) {
      // The answer goes into the cache before `onSaved` runs, so the callback already finds the
      // updated profile there.
      queryClient.setQueryData(accountKeys.me, profile);
      onSaved?.();
    },
  });
  const canSavePhone = isClMobile(phone) && !saving.isPending;
  return {
    phone,
    setPhone: (text: string) => setPhone(localPhoneDigits(text)),
    canSavePhone,
    // Does nothing while the number is invalid or a save is running.
    submitPhone: () => canSavePhone && saving.mutate(),
    savingPhone: saving.isPending,
    phoneError: saving.error && accountErrorText(saving.error),
  };
}
