/*
 * Checks that a lost answer does not shut out somebody whose code may have counted. One test
 * drives the hook alone through a silence, a refusal and the sign-in by password that settles it.
 * The other puts the hook behind the real `CodeInput`, because there the field decides whether
 * unchanged digits are passed on at all.
 */
import '@/core/device/writeBehindStorage';
import { QueryClientProvider } from '@tanstack/react-query';
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { accountApi } from '@/core/api/accountApi';
import { setEnvConfig } from '@/core/api/apiClient';
import { ApiError } from '@/core/api/apiError';
import { queryClient } from '@/core/cache/queryClient';
import type { useAccountEntry } from '../useAccountEntry';
import { CodeInput } from './CodeInput';
import { setPendingPassword } from './pendingPassword';
import { useVerifyEmail } from './useVerifyEmail';

beforeEach(() => {
  // Takes the spies off `accountApi`, so that neither their answers nor their call counts reach
  // the next test.
  jest.restoreAllMocks();
  // Nobody answers whether the service is there.
  setEnvConfig({ apiBaseUrl: 'http://127.0.0.1:9/api', appOrigin: '' });
});

/**
 * A failure without any answer from the service, as opposed to the `ApiError` of a refusal.
 */
const silence = Object.assign(new Error('No answer'), { name: 'TimeoutError' });
const session = { accessToken: 'token' } as Awaited<ReturnType<typeof accountApi.login>>;
const continueFromSession = jest.fn();
const entry = { continueFromSession } as unknown as ReturnType<typeof useAccountEntry>;
const person = { email: 'paz@correo.test', verificationToken: 'first' };

const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
);

it('lets whoever typed a code that counted in, also after a silence in which nobody could look', async () => {
  const refusal = new ApiError(400, { errorCode: 'ACCOUNT_CODE_INVALID' });
  // The first check is lost and each later one refused, as when the code was used up by the lost
  // one.
  jest.spyOn(accountApi, 'verifyEmail').mockRejectedValueOnce(silence).mockRejectedValue(refusal);
  const login = jest.spyOn(accountApi, 'login').mockResolvedValue(session);
  setPendingPassword(person.email, 'Quillay2026');
  const { result } = renderHook(() => useVerifyEmail({ ...person, entry }), { wrapper });

  act(() => result.current.onChangeCode('123456'));
  await waitFor(() => expect(result.current.mayBeVerified).toBe(true));
  // The password must not be tried after the silence alone, only after the refusal that follows.
  expect(login).not.toHaveBeenCalled();
  // Deleting a digit clears the error, and the sixth one sends the code again. This time
  // `mayBeVerified` is set, so even a plain wrong-code refusal leads to the login.
  act(() => result.current.onChangeCode('12345'));
  act(() => result.current.onChangeCode('123456'));
  await waitFor(() => expect(continueFromSession).toHaveBeenCalledWith(session));
});

function CodeField() {
  const form = useVerifyEmail({ ...person, entry });
  return <CodeInput value={form.code} onChange={form.onChangeCode} invalid={form.invalid} />;
}

it('checks the same digits again, pasted or typed, once nobody could check them', async () => {
  const verify = jest.spyOn(accountApi, 'verifyEmail').mockRejectedValue(silence);
  render(<CodeField />, { wrapper });
  const field = screen.getByLabelText('Código de 6 dígitos');
  // Each text comes down to 123456: the second is cut from twelve digits, the third loses its
  // seventh. The value stays the same, so only `invalid` lets it through to another check.
  for (const [index, text] of ['123456', '123456123456', '1234561'].entries()) {
    fireEvent.changeText(field, text);
    await waitFor(() => expect(field).toHaveProp('aria-invalid', true));
    expect(verify).toHaveBeenCalledTimes(index + 1);
    expect(verify).toHaveBeenLastCalledWith(person.email, '123456', person.verificationToken);
  }
});
