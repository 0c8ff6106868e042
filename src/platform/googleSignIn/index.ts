import { TurboModuleRegistry } from 'react-native';
import type { GoogleAccount, GoogleSignInService } from './types';

export const googleSignIn = {
  isPresent: TurboModuleRegistry.get('RNGoogleSignin') !== null,
  async chooseAccount(clientIds): Promise<GoogleAccount | null> {
    // Loading it throws where the native service is missing.
    const { GoogleSignin } = await import('@react-native-google-signin/google-signin');
    GoogleSignin.configure({
      ...clientIds,
      scopes: ['openid', 'email', 'profile'],
      offlineAccess: false,
    });
    await GoogleSignin.hasPlayServices({ showPlayServicesUpdateDialog: true });
    // It would take whoever signed in here last, without asking: the tablet may be somebody else's by now.
    await GoogleSignin.signOut().catch(() => undefined);
    const { data } = await GoogleSignin.signIn();
    return data && { ...data.user, idToken: data.idToken };
  },
} satisfies GoogleSignInService;
