/*
 * Runs the hooks for sign-up, invitations and Google onboarding against a demo service, without
 * any screens. Each test acts on a hook, waits for the user store or the hook's own state to
 * change, and often compares the request bodies the service received. The service, the query cache
 * and the user store are shared by all tests; the service and the store are reset before each one.
 */
import '@/core/device/writeBehindStorage';
import { QueryClientProvider } from '@tanstack/react-query';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { type Demo, startDemo } from '#demo/startDemo';
import { setEnvConfig } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { googleSignIn } from '@/platform/googleSignIn';
import { setPendingGoogleIdToken } from './google/pendingGoogleProfile';
import { useGoogleOnboarding } from './google-onboarding/useGoogleOnboarding';
import { useAcceptInvite } from './invitations/useAcceptInvite';
import { useRedeemCode } from './invitations/useRedeemCode';
import { useSignUp } from './sign-up/useSignUp';

// chooseAccount has no answer of its own; the test that needs a Google account gives it one.
jest.mock('@/platform/googleSignIn', () => ({
  googleSignIn: { isPresent: true, chooseAccount: jest.fn() },
}));
jest.mock('@/core/config/env', () => ({ env: { googleWebClientId: 'web-client' } }));

let demo: Demo;

beforeAll(async () => {
  // The address is known only once the service has started, so the client is configured after it
  // and before any test.
  demo = await startDemo({ signInMode: 'legacy' });
  setEnvConfig({ apiBaseUrl: demo.apiUrl, appOrigin: '' });
});

afterAll(() => {
  queryClient.clear();
  // Returned so that Jest waits for the closing before it ends.
  return demo.close();
});

beforeEach(() => {
  demo.reset();
  useCurrentUserStore.getState().clearUser();
});

const wrapper = ({ children }: { children: ReactNode }) => (
  <QueryClientProvider client={queryClient}>{children}</QueryClientProvider>
);

/**
 * Renders a hook with the shared query client and gives back the live result, whose current must
 * be read anew after each act.
 */
const show = <T,>(useState: () => T) => renderHook(useState, { wrapper }).result;

/**
 * Waits on the store and not on the hook, so it proves that the session really arrived, and with
 * which kind of user.
 */
const signedIn = (userType: string) =>
  waitFor(() => expect(useCurrentUserStore.getState().user).toMatchObject({ userType }));

const sent = () => demo.switches.received.map(({ body }) => body);

test('a code is redeemed once, however fast it is sent again', async () => {
  const form = show(() => useRedeemCode('garzon26'));
  act(() => form.current.setForm({ firstName: 'Paz', password: 'Quillay2026' }));
  // Both calls come from the same render, before React can show a pending state. A guard that
  // looked only at a rendered flag would let the second one through.
  act(() => {
    form.current.submit();
    form.current.submit();
  });
  await signedIn('WAITER');
  // Compares the whole list, so a second request would fail the test. It also shows the code in
  // capitals and a missing last name sent as an empty string.
  expect(sent()).toEqual([
    { shortCode: 'GARZON26', firstName: 'Paz', lastName: '', password: 'Quillay2026' },
  ]);
});

const LUIS = {
  firstName: 'Luis',
  lastName: 'Soto',
  phone: '+56987654321',
  email: ' Luis@Correo.test',
  password: 'Quillay2026',
};

/** The service does its work, and stumbles over the answer. */
const stumble = (path: string) =>
  demo.switches.add({ method: 'POST', path, lose: 'answer', answer: { status: 500 } });

// In each part the service does what was asked but answers 500, so the hook has to find out what
// became of the request.
test('whose answer was lost is told how to get in, or is let in', async () => {
  const form = show(() => useRedeemCode('garzon26'));
  act(() => form.current.setForm({ firstName: 'Paz', password: 'Quillay2026' }));
  stumble('invitations/redeem-code');
  act(() => form.current.submit());
  await waitFor(() =>
    expect(form.current.error).toMatch(/^La invitación ya fue aceptada\. Si fuiste/),
  );

  // The first part has used up the invitation; the reset makes the same code good for the next
  // one.
  demo.reset();
  setPendingGoogleIdToken({ idToken: 'paz@correo.test' });
  const member = show(useGoogleOnboarding);
  stumble('invitations/redeem-code');
  act(() => member.current.joinByCode('garzon26'));
  await signedIn('WAITER');

  setPendingGoogleIdToken({ idToken: 'ana@correo.test' });
  const founder = show(useGoogleOnboarding);
  stumble('auth/register-with-google');
  act(() => founder.current.createBusiness('Café Quillay'));
  // The store still holds the WAITER from the part before, so waiting for another type proves that
  // this is the founder's session.
  await signedIn('ADMIN');

  const signUp = show(useSignUp);
  act(() => signUp.current.setDatos(LUIS));
  stumble('auth/register-with-email');
  act(() => signUp.current.crearNegocio('Café Luis'));
  await waitFor(() => expect(signUp.current.paso).toBe('verifica'));
});

// A plain refusal says the address is taken and must not lead to a login attempt. A lost answer
// may mean the account was just created, and then the password is worth trying.
test('at an account that was there before, no password is tried; after a lost answer, once', async () => {
  const signUp = show(useSignUp);
  const callsTo = (path: string) =>
    demo.switches.received.filter((call) => call.path === path).length;
  // Presses once and waits for two things in turn: that the registration was really sent, and that
  // the hook is idle with the outcome wanted. Without the first wait, an error left from the
  // previous press would pass as the new result.
  const press = async (outcome: () => unknown) => {
    const earlier = callsTo('auth/register-with-email');
    act(() => signUp.current.crearNegocio('Café Luis'));
    await waitFor(() => expect(callsTo('auth/register-with-email')).toBe(earlier + 1));
    await waitFor(() => expect(signUp.current.isPending || !outcome()).toBe(false));
  };
  const isRefused = () => signUp.current.error;

  act(() => signUp.current.setDatos({ ...LUIS, email: 'duena@boldo.test' }));
  await press(isRefused);
  await press(isRefused);
  expect(callsTo('auth/login')).toBe(0);
  demo.switches.add({ path: 'auth/register-with-email', answer: { status: 500 } });
  for (let tries = 0; tries < 5; tries++) await press(isRefused);
  // Five more presses bring the total to 2, so the password does not go out with each of them.
  expect(callsTo('auth/login')).toBe(2);

  // Nobody could look after the first press.
  act(() => signUp.current.setDatos(LUIS));
  // The account is created but both the answer and the login that would look for it fail. The
  // first press therefore ends in an error, and the second must still reach 'verifica'.
  stumble('auth/register-with-email');
  demo.switches.add({ path: 'auth/login', answer: { status: 500 } });
  await press(isRefused);
  await press(() => signUp.current.paso === 'verifica');
});

test('the link of an invitation is accepted with the Google account that got it', async () => {
  const email = 'paz@correo.test';
  const names = { name: null, givenName: 'Paz', familyName: null };
  jest.mocked(googleSignIn.chooseAccount).mockResolvedValue({ email, idToken: email, ...names });
  // A slash and a question mark would break the path of a request if the token were not encoded.
  for (const invitation of demo.state.invitations.values()) invitation.token = 'a/b?c';
  const invitation = show(() => useAcceptInvite('a/b?c'));
  act(() => invitation.current.accept());
  await signedIn('WAITER');
  // Only the given name is sent; the names that Google left null do not appear in the body.
  expect(sent()).toEqual([{ idToken: 'paz@correo.test', firstName: 'Paz' }]);
});

test('whom only Google knows joins a business by code, or opens one', async () => {
  const identity = { idToken: 'paz@correo.test', firstName: 'Paz' };
  setPendingGoogleIdToken(identity);
  const newcomer = show(useGoogleOnboarding);
  // A wrong code must not use up the Google identity, as the same hook tries again right after it.
  act(() => newcomer.current.joinByCode('noexiste'));
  await waitFor(() => expect(newcomer.current.error).toBe('La invitación no existe.'));
  act(() => newcomer.current.joinByCode(' garzon26 '));
  await signedIn('WAITER');
  // The spaces around ' garzon26 ' are gone and the letters are capitals, while the identity is
  // sent along unchanged.
  expect(sent().at(-1)).toEqual({ ...identity, shortCode: 'GARZON26' });

  // A hook rendered afresh finds no token, so success has cleared the pending one. The founder
  // below needs a new one.
  expect(show(useGoogleOnboarding).current.hasToken).toBe(false);

  setPendingGoogleIdToken({ idToken: 'ana@correo.test' });
  const founder = show(useGoogleOnboarding);
  act(() => founder.current.createBusiness(' Café Quillay '));
  await signedIn('ADMIN');
  // The name is trimmed, and country, time zone and currency are sent though nobody typed them.
  expect(sent().at(-1)).toEqual({
    idToken: 'ana@correo.test',
    tenantName: 'Café Quillay',
    countryCode: 'CL',
    timeZone: 'America/Santiago',
    currencyCode: 'CLP',
  });
});
