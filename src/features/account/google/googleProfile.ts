import type { GoogleIdentity } from '@/core/api/accountApi';
import { env } from '@/core/config/env';
import { googleSignIn } from '@/platform/googleSignIn';
import type { GoogleAccount } from '@/platform/googleSignIn/types';

export type GoogleProfile = GoogleIdentity;

/** Where it is false, no screen offers Google. */
export const hasGoogleSignIn = googleSignIn.isPresent && Boolean(env.googleWebClientId);

/**
 * Has the person choose a Google account, which has to be that of `email` where one is given. The errors about
 * the build are for its makers.
 */
export async function getGoogleProfile(email?: string): Promise<GoogleProfile> {
  const { googleWebClientId: webClientId, googleIosClientId: iosClientId } = env;
  if (!googleSignIn.isPresent) {
    throw new Error(
      'Esta app se compiló sin el módulo nativo de Google. Genera de nuevo el proyecto con "npx expo prebuild" y compílalo; mientras tanto se puede entrar con correo y contraseña.',
    );
  }
  if (!webClientId) {
    throw new Error(
      'Falta KOVA_GOOGLE_WEB_CLIENT_ID: sin ese identificador Google no entrega un idToken. Se define al compilar la app.',
    );
  }
  const account = await googleSignIn.chooseAccount({
    webClientId,
    ...(iosClientId && { iosClientId }),
  });
  if (!account?.idToken) {
    throw new Error('Google no devolvió un idToken. Reintentá el inicio de sesión.');
  }
  if (email && account.email.toLowerCase() !== email.toLowerCase()) {
    throw new Error(`Elegiste ${account.email}. Para seguir, elegí ${email}.`);
  }
  return { idToken: account.idToken, ...namesOf(account) };
}

/** Some accounts have their full name only, and some none. */
function namesOf({ name, givenName, familyName }: GoogleAccount) {
  const [firstWord, ...otherWords] = (name ?? '').split(/\s+/).filter(Boolean);
  const firstName = givenName || firstWord;
  const lastName = familyName || otherWords.join(' ');
  return { ...(firstName && { firstName }), ...(lastName && { lastName }) };
}
