/*
 * Runs the whole Google sign-in against a local demo service, with only the account chooser, the
 * configuration and the navigation replaced. Each test picks an account through `signInAs`, then
 * looks at the requests received, the session or the profile left pending. The service and the
 * mocks' calls are reset before each test.
 */
import { router } from 'expo-router';
import { type Demo, startDemo } from '#demo/startDemo';
import { setEnvConfig } from '@/core/api/apiClient';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { googleSignIn } from '@/platform/googleSignIn';
import { takePendingGoogleProfile } from './pendingGoogleProfile';
import { signInWithGoogle } from './signInWithGoogle';
import '@/core/device/writeBehindStorage';

jest.mock('@/platform/googleSignIn', () => ({
  googleSignIn: { isPresent: true, chooseAccount: jest.fn() },
}));
// `getGoogleProfile` refuses to go on without a web client id, so the tests need some value here.
jest.mock('@/core/config/env', () => ({ env: { googleWebClientId: 'web-client' } }));

const chooseAccount = jest.mocked(googleSignIn.chooseAccount);
/**
 * Keeps the navigation from happening, while its calls can still be checked.
 */
const push = jest.spyOn(router, 'push').mockImplementation(() => undefined);
const onAccountSession = jest.fn(async () => undefined);
let demo: Demo;

beforeAll(async () => {
  demo = await startDemo();
  setEnvConfig({ apiBaseUrl: demo.apiUrl, appOrigin: '' });
});

afterAll(() => demo.close());

beforeEach(() => {
  // Clears the recorded calls but keeps the implementations, so `push` remains silenced in every
  // test.
  jest.clearAllMocks();
  demo.reset();
});

/** The stand-in service takes an e-mail for the token of its Google account. */
async function signInAs(
  idToken: string,
  name: string | null = null,
  asAccount = true,
  returning?: string,
) {
  // Only the full name is given, which makes `namesOf` split it into first and last name.
  const names = { name, givenName: null, familyName: null };
  chooseAccount.mockResolvedValue({ email: idToken, idToken, ...names });
  // Leaving out the handler makes the sign-in skip the account and ask for a business directly.
  return signInWithGoogle(asAccount ? onAccountSession : undefined, returning);
}

/**
 * The bodies of the requests to one path, in the order they arrived.
 */
const sent = (path: string) =>
  demo.switches.received.filter((call) => call.path === path).map(({ body }) => body);

// " Camila  Rojas Soto " splits into three words: the first is the first name and the other two,
// joined by one space, the last name. A single word leaves `lastName` out, and no name leaves out
// both.
it('signs in to the account with whatever names Google knows', async () => {
  await signInAs('duena@boldo.test', ' Camila  Rojas Soto ');
  await signInAs('duena@boldo.test', 'Camila');
  await signInAs('duena@boldo.test');
  expect(sent('account/google')).toEqual([
    { idToken: 'duena@boldo.test', firstName: 'Camila', lastName: 'Rojas Soto' },
    { idToken: 'duena@boldo.test', firstName: 'Camila' },
    { idToken: 'duena@boldo.test' },
  ]);
  expect(onAccountSession).toHaveBeenCalledTimes(3);
  expect(sent('auth/google/token')).toEqual([]);
});

it('takes an operator of the platform straight in, without asking Google again', async () => {
  await signInAs('plataforma@kova.test');
  expect(chooseAccount).toHaveBeenCalledTimes(1);
  expect(useCurrentUserStore.getState().user?.userType).toBe('SUPER_ADMIN');
  // The profile was set aside before asking for the business, and entering it cleared the slot.
  expect(takePendingGoogleProfile()).toBeNull();
});

it('hands a newcomer over to the screen that finishes the sign-up', async () => {
  await signInAs('nadie@boldo.test', 'Ana', false);
  expect(sent('account/google')).toEqual([]);
  expect(push).toHaveBeenCalledWith('/(auth)/google-onboarding');
  expect(takePendingGoogleProfile()).toEqual({ idToken: 'nadie@boldo.test', firstName: 'Ana' });
  // Taking the profile empties the slot, so the second call finds nothing.
  expect(takePendingGoogleProfile()).toBeNull();
});

it('takes nobody else where somebody comes back to their work', async () => {
  const comesBack = (email: string) => signInAs(email, null, true, 'Duena@boldo.test');
  await expect(comesBack('caja@boldo.test')).rejects.toThrow(/^Elegiste caja@boldo.test/);
  // The wrong account is refused before any request is made.
  expect(sent('account/google')).toEqual([]);
  await comesBack('duena@boldo.test');
  expect(onAccountSession).toHaveBeenCalledTimes(1);
});

it('says what it can not do', async () => {
  await expect(signInAs('socia@boldo.test', null, false)).rejects.toThrow(
    'Tu cuenta pertenece a varios negocios. Por ahora seleccioná desde la web.',
  );
  await expect(signInAs('')).rejects.toThrow(
    'Google no devolvió un idToken. Reintentá el inicio de sesión.',
  );
});
