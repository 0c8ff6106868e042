/*
 * Shows an invitation to a business in one of two forms, depending on whether there is an account
 * on hand. With one, the person accepts, gives a phone first if asked, or changes account. Without
 * one, they choose between signing in and signing up. All state and actions come from
 * `useAccountInvite`.
 */
import MailOpen from 'lucide-react-native/icons/mail-open';
import Store from 'lucide-react-native/icons/store';
import { View } from 'react-native';
import { AuthErrorBox } from '../kit/AuthErrorBox';
import { AuthHeader } from '../kit/AuthHeader';
import { AuthLink } from '../kit/AuthLink';
import { AuthPrimaryButton } from '../kit/AuthPrimaryButton';
import { AuthSecondaryButton } from '../kit/AuthSecondaryButton';
import { authStyles } from '../kit/authStyles';
import { PhoneCard } from '../kit/PhoneCard';
import { SentenceAbout } from '../kit/SentenceAbout';
import { useAccountInvite } from './useAccountInvite';

export function AccountInviteScreen({ token }: { token: string }) {
  // Called once here and passed down, so both forms work on the same state and the form shown
  // follows `hasAccount` when it changes.
  const invite = useAccountInvite(token);
  return invite.hasAccount ? <Acceptance invite={invite} /> : <WaysIn invite={invite} />;
}

type InviteProps = { invite: ReturnType<typeof useAccountInvite> };

/**
 * While a phone is asked for, its card takes the place of the accept button and the error, so
 * nobody can join before giving it. Changing account remains possible, except while the acceptance
 * is running.
 */
function Acceptance({ invite }: InviteProps) {
  const { email, error, isAccepting, accept, switchAccount } = invite;
  return (
    <View style={authStyles.body}>
      <AuthHeader
        icon={Store}
        title="Únete al negocio"
        subtitle={
          email ? (
            <SentenceAbout before="Vas a entrar con tu cuenta " subject={email} after="." />
          ) : (
            'Vas a entrar con tu cuenta de Kova.'
          )
        }
      />
      {invite.asksForPhone ? (
        <PhoneCard state={invite.accountPhone} />
      ) : (
        <>
          <AuthErrorBox message={error} pending={isAccepting} />
          <AuthPrimaryButton
            label="Unirme"
            pendingLabel="Uniéndote…"
            pending={isAccepting}
            onPress={accept}
          />
        </>
      )}
      <AuthLink label="Usar otra cuenta" muted disabled={isAccepting} onPress={switchAccount} />
    </View>
  );
}

const WaysIn = ({ invite }: InviteProps) => (
  <View style={authStyles.body}>
    <AuthHeader
      icon={MailOpen}
      title="Te invitaron a un negocio"
      subtitle="Para unirte, entra con tu cuenta de Kova o créala con el correo al que llegó la invitación."
    />
    <AuthPrimaryButton label="Iniciar sesión" onPress={invite.goLogin} />
    <AuthSecondaryButton label="Crear cuenta" onPress={invite.goSignUp} />
  </View>
);
