/*
 * Shows an invitation that is accepted with a Google account. Where Google can't be used, the same
 * form explains that and offers no button to accept, only the way to the password login.
 */
import { router } from 'expo-router';
import MailOpen from 'lucide-react-native/icons/mail-open';
import { View } from 'react-native';
import { GoogleSignInButton } from '../google/GoogleSignInButton';
import { hasGoogleSignIn } from '../google/googleProfile';
import { AuthErrorBox } from '../kit/AuthErrorBox';
import { AuthHeader } from '../kit/AuthHeader';
import { AuthLink } from '../kit/AuthLink';
import { authStyles } from '../kit/authStyles';
import { useAcceptInvite } from './useAcceptInvite';

export function AcceptInviteForm({ token }: { token: string }) {
  // One flag covers the whole acceptance: it disables the button and the link and is passed to the
  // error box.
  const { accept, isPending, error } = useAcceptInvite(token);
  // The link replaces this screen and doesn't stack the login on top, so going back doesn't return
  // to the invitation.
  return (
    <View style={authStyles.body}>
      <AuthHeader
        icon={MailOpen}
        title="Tenés una invitación"
        subtitle={
          hasGoogleSignIn
            ? 'Entrá con la cuenta de Google del correo donde te llegó la invitación.'
            : 'Se acepta con tu cuenta de Google, que en este equipo no se puede usar. Abrí el enlace en la app de tu teléfono.'
        }
      />
      {hasGoogleSignIn && <GoogleSignInButton onPress={accept} disabled={isPending} />}
      <AuthErrorBox message={error} pending={isPending} />
      <AuthLink
        label="Prefiero entrar con mi contraseña"
        disabled={isPending}
        onPress={() => router.replace('/(auth)/login')}
      />
    </View>
  );
}
