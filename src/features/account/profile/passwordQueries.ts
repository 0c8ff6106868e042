import { useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { takeStepByPassword } from '../takeStepByPassword';

/** Without it the cache would hold on to the passwords for a while. */
const FORGET_AT_ONCE = { gcTime: 0 };

type Passwords = { currentPassword: string; newPassword: string };

const change = (passwords: Passwords) =>
  apiClient.post('auth/change-password', { json: passwords });

/** How a repeated request is refused: the password is the new one by then. */
const REFUSED_WHEN_DONE: readonly unknown[] = ['INVALID_CREDENTIALS', 'PASSWORD_ALREADY_SET'];

/** Only the password in force can be changed, if only for itself. */
const untilInForce = (send: () => Promise<unknown>, password: string) =>
  takeStepByPassword({
    attempt: `password of ${useCurrentUserStore.getState().user?.id}`,
    send,
    isEcho: (refusal) =>
      httpStatusOf(refusal) === 401 || REFUSED_WHEN_DONE.includes(extractErrorCode(refusal)),
    read: () => change({ currentPassword: password, newPassword: password }),
  });

export const useChangePassword = () =>
  useMutation({
    ...FORGET_AT_ONCE,
    mutationFn: (passwords: Passwords) =>
      untilInForce(() => change(passwords), passwords.newPassword),
  });

/** For who came in with Google and never had a password. */
export const useSetPassword = () =>
  useMutation({
    ...FORGET_AT_ONCE,
    mutationFn: (newPassword: string) =>
      untilInForce(
        () => apiClient.post('auth/set-password', { json: { newPassword } }),
        newPassword,
      ),
    onSuccess: () => useCurrentUserStore.getState().markPasswordSet(),
  });
