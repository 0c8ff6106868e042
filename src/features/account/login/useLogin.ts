import { useMutation } from '@tanstack/react-query';
import { apiClient } from '@/core/api/apiClient';
import { useHandleAuthSuccess } from '../useHandleAuthSuccess';
import { isFullLogin, type LoginAnswer } from './loginAnswer';
import type { LoginValues } from './loginErrors';

/** The cache remembers what a request was given: a password goes with the screen. */
export const PASSWORD_GC_TIME = 0;

/** The road straight into a business, by password and then, for some, by choosing the business. */
export function useLogin(next?: string, prefill?: string) {
  const handleAuthSuccess = useHandleAuthSuccess(next, prefill);

  async function ask(path: string, json: object): Promise<LoginAnswer> {
    const answer = await apiClient.post(path, { json }).json<LoginAnswer>();
    if (isFullLogin(answer)) await handleAuthSuccess(answer);
    return answer;
  }

  const loginMutation = useMutation({
    mutationFn: ({ email, password }: LoginValues) =>
      ask('auth/login', { email: email.trim().toLowerCase(), password }),
    gcTime: PASSWORD_GC_TIME,
  });
  const selectWorkspaceMutation = useMutation({
    mutationFn: (choice: { selectorToken: string; tenantId: string }) =>
      ask('auth/select-workspace', choice),
  });
  return { loginMutation, selectWorkspaceMutation };
}
