import '@/core/device/writeBehindStorage';
import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { accountApi } from '@/core/api/accountApi';
import { setEnvConfig } from '@/core/api/apiClient';
import { ApiError } from '@/core/api/apiError';
import { queryClient } from '@/core/cache/queryClient';
import type { useAccountEntry } from '../useAccountEntry';
import { setPendingPassword } from './pendingPassword';
import { useVerifyEmail } from './useVerifyEmail';

const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
);

it('lets whoever typed a code that counted in, also after a silence in which nobody could look', async () => {
  // Nobody answers whether the service is there.
  setEnvConfig({ apiBaseUrl: 'http://127.0.0.1:9/api', appOrigin: '' });
  const silence = Object.assign(new Error('No answer'), { name: 'TimeoutError' });
  const refusal = new ApiError(400, { errorCode: 'ACCOUNT_CODE_INVALID' });
  jest.spyOn(accountApi, 'verifyEmail').mockRejectedValueOnce(silence).mockRejectedValue(refusal);
  const session = { accessToken: 'token' } as Awaited<ReturnType<typeof accountApi.login>>;
  const login = jest.spyOn(accountApi, 'login').mockResolvedValue(session);
  const continueFromSession = jest.fn();
  const entry = { continueFromSession } as unknown as ReturnType<typeof useAccountEntry>;
  const person = { email: 'paz@correo.test', verificationToken: 'first' };
  setPendingPassword(person.email, 'Quillay2026');
  const { result } = renderHook(() => useVerifyEmail({ ...person, entry }), { wrapper });

  act(() => result.current.onChangeCode('123456'));
  await waitFor(() => expect(result.current.mayBeVerified).toBe(true));
  expect(login).not.toHaveBeenCalled();
  act(() => result.current.onChangeCode('12345'));
  act(() => result.current.onChangeCode('123456'));
  await waitFor(() => expect(continueFromSession).toHaveBeenCalledWith(session));
});
