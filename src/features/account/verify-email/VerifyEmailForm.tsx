/*
 * Asks for the code that was mailed to a new account and shows how its check is going.
 * `useVerifyEmail` holds the digits, the check and the resending, while `useAccountEntry` takes
 * over once the code is accepted and may answer with a second factor to ask for. The links lead on
 * to the login or back to the sign-up, and carry the invitation along where they open a new
 * screen.
 */
import { router } from 'expo-router';
import MailCheck from 'lucide-react-native/icons/mail-check';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { authColors, space } from '@/ui/tokens';
import { EntryChallenge } from '../EntryChallenge';
import { AuthErrorBox } from '../kit/AuthErrorBox';
import { AuthHeader } from '../kit/AuthHeader';
import { AuthLink } from '../kit/AuthLink';
import { authStyles } from '../kit/authStyles';
import { SentenceAbout } from '../kit/SentenceAbout';
import { useAccountEntry } from '../useAccountEntry';
import { CodeInput } from './CodeInput';
import { CODE_LENGTH, useVerifyEmail } from './useVerifyEmail';

type VerifyEmailFormProps = { email: string; verificationToken: string; invite?: string };

export function VerifyEmailForm({ email, verificationToken, invite }: VerifyEmailFormProps) {
  const entry = useAccountEntry({ invite });
  const form = useVerifyEmail({ email, verificationToken, entry });
  // Stands below both hooks, since React needs the same hooks on each render. Their state outlives
  // the switch, so clearing the challenge brings this form back.
  if (entry.mfaChallenge) return <EntryChallenge entry={entry} challenge={entry.mfaChallenge} />;
  return (
    <View style={authStyles.body}>
      <AuthHeader
        icon={MailCheck}
        title="Revisa tu correo"
        subtitle={
          <SentenceAbout
            before="Te mandamos un código de 6 dígitos a "
            subject={email}
            after=". Si no aparece, mira en spam."
          />
        }
      />
      <CodeInput
        value={form.code}
        onChange={form.onChangeCode}
        length={CODE_LENGTH}
        disabled={form.isVerifying}
        invalid={form.invalid}
      />
      {form.error ? (
        <AuthErrorBox message={form.error} />
      ) : (
        <View style={styles.progress}>{form.isVerifying && <Verifying />}</View>
      )}
      {form.mayBeVerified && (
        <AuthLink label="Ir a iniciar sesión" onPress={() => openLogin(invite)} />
      )}
      <AuthLink
        label={resendLabel(form)}
        disabled={form.cooldown > 0 || form.isResending || form.isVerifying}
        onPress={form.resend}
      />
      <AuthLink label="Usar otro correo" muted onPress={() => changeEmail(invite)} />
    </View>
  );
}

/**
 * The spinner is hidden from screen readers, and the live text tells them instead.
 */
const Verifying = () => (
  <>
    <ActivityIndicator aria-hidden size="small" color={authColors.accent} />
    <Text variant="caption" aria-live="polite" style={{ color: authColors.textMuted }}>
      Verificando…
    </Text>
  </>
);

/**
 * The countdown wins over the request: with 12 seconds left it reads "Reenviar código en 12 s". A
 * resend only starts at zero, so its own label shows until the answer restarts the count.
 */
function resendLabel({ cooldown, isResending }: ReturnType<typeof useVerifyEmail>) {
  if (cooldown > 0) return `Reenviar código en ${cooldown} s`;
  return isResending ? 'Reenviando…' : 'Reenviar código';
}

const openLogin = (invite?: string) =>
  router.replace({ pathname: '/(auth)/login', params: invite ? { invite } : {} });

/**
 * Going back finds the earlier screen with what it held. Without one to go back to, the sign-up
 * replaces this screen and has to be given the invitation again.
 */
function changeEmail(invite?: string) {
  if (router.canGoBack()) return router.back();
  router.replace({ pathname: '/(auth)/sign-up', params: invite ? { invite } : {} });
}

const styles = StyleSheet.create({
  // Its room is always there, so that nothing moves while a code is checked.
  progress: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    minHeight: 20,
  },
});
