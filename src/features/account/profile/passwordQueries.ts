import { useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { useCurrentUserStore } from '@/core/session/currentUserStore';

/** Without it the cache would hold on to the passwords for a while. */
const FORGET_AT_ONCE = { gcTime: 0 };

export const useChangePassword = () =>
  useMutation({
    ...FORGET_AT_ONCE,
    mutationFn: (passwords: { currentPassword: string; newPassword: string }) =>
      apiClient.post('auth/change-password', { json: passwords }),
  });

/** For who came in with Google and never had a password. */
export const useSetPassword = () =>
  useMutation({
    ...FORGET_AT_ONCE,
    mutationFn: (newPassword: string) =>
      apiClient.post('auth/set-password', { json: { newPassword } }),
    onSuccess: () => useCurrentUserStore.getState().markPasswordSet(),
  });
