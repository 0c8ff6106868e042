import { useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';

/** The service answers alike whether or not the address has an account. */
export const useForgotPassword = () =>
  useMutation({
    mutationFn: (email: string) =>
      apiClient.post('auth/forgot-password', { json: { email: email.trim() } }),
  });
