/*
 * Checks against a fake library that the last person is signed out before the next one is asked.
 * Both calls are noted in one list, because the account alone wouldn't show in which order they
 * came.
 */
import { googleSignIn } from '.';

const mockCalls: string[] = [];

jest.mock('@react-native-google-signin/google-signin', () => ({
  GoogleSignin: {
    configure: () => undefined,
    hasPlayServices: async () => true,
    signOut: async () => mockCalls.push('signOut'),
    async signIn() {
      mockCalls.push('signIn');
      return { data: { user: { email: 'paz@correo.test' }, idToken: 'token' } };
    },
  },
}));

it('forgets who chose an account before, so that the next person is asked for theirs', async () => {
  const account = await googleSignIn.chooseAccount({ webClientId: 'web-client' });
  expect(account).toMatchObject({ email: 'paz@correo.test', idToken: 'token' });
  expect(mockCalls).toEqual(['signOut', 'signIn']);
});
