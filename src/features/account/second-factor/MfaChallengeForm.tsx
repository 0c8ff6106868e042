/*
 * Shows the second step of a sign-in: a field for the code, a button to send it and links to
 * change the kind of code or to leave. `useMfaChallengeFormState` holds the state, the checks and
 * the request, and `ChallengeFields` draws them. Two keys decide what survives a change: a new
 * challenge token rebuilds the form with its state, while another kind of code rebuilds only the
 * field, which then takes the focus again.
 */
import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import ShieldCheck from 'lucide-react-native/icons/shield-check';
import { StyleSheet } from 'react-native';
import { tabularNums } from '@/ui';
import { font } from '@/ui/tokens';
import { AuthForm } from '../kit/AuthForm';
import { AuthHeader } from '../kit/AuthHeader';
import { AuthLink } from '../kit/AuthLink';
import { AuthPrimaryButton } from '../kit/AuthPrimaryButton';
import { AuthTextField } from '../kit/AuthTextField';
import { type MfaChallengeOptions, useMfaChallengeFormState } from './useMfaChallengeFormState';

type MfaChallengeFormProps = MfaChallengeOptions & { email: string; onCancel: () => void };

/** Asks for the second factor in place of the form that led to it. */
export function MfaChallengeForm(props: MfaChallengeFormProps) {
  // One challenge may follow another, which begins with an empty code.
  return <ChallengeFields key={props.mfaChallengeToken} {...props} />;
}

/**
 * The digits-only keyboard fits this kind alone, since backup codes may hold letters.
 */
const AUTHENTICATOR_FIELD = {
  label: 'Código de 6 dígitos',
  placeholder: '123456',
  keyboardType: 'number-pad',
} as const;

/**
 * `autoCapitalize` only sets up the keyboard. Pasted small letters are raised by the hook in
 * `onCodeChange`.
 */
const BACKUP_FIELD = {
  label: 'Código de respaldo',
  placeholder: 'ABCD1234',
  keyboardType: 'default',
  autoCapitalize: 'characters',
} as const;

/**
 * Whatever is not `email` or `onCancel` goes to the hook as it is, so an option added to
 * `MfaChallengeOptions` gets there without a change here.
 */
function ChallengeFields({ email, onCancel, ...options }: MfaChallengeFormProps) {
  const form = useMfaChallengeFormState(options);
  const { code, usingBackup } = form;
  return (
    <AuthForm onSubmit={form.onSubmit}>
      <AuthHeader
        icon={ShieldCheck}
        title="Verificación en dos pasos"
        subtitle={`Abrí tu app authenticator y entrá el código actual para ${email}.`}
      />
      <AuthTextField
        key={usingBackup ? 'backup' : 'authenticator'}
        {...(usingBackup ? BACKUP_FIELD : AUTHENTICATOR_FIELD)}
        value={code}
        onChangeText={form.onCodeChange}
        onSubmitEditing={form.onSubmit}
        error={form.error}
        autoFocus
        autoComplete="one-time-code"
        autoCorrect={false}
        returnKeyType="go"
        style={styles.code}
      />
      <AuthPrimaryButton
        label="Continuar"
        pendingLabel="Verificando…"
        pending={form.isPending}
        disabled={!form.isValidLength}
        onPress={form.onSubmit}
      />
      <AuthLink
        label={
          usingBackup ? 'Usar el código de la app authenticator' : 'Usar un código de respaldo'
        }
        disabled={form.isPending}
        onPress={form.toggleBackup}
      />
      <AuthLink
        label="Volver al inicio"
        icon={ArrowLeft}
        muted
        disabled={form.isPending}
        onPress={onCancel}
      />
    </AuthForm>
  );
}

/**
 * Both kinds of code share this look, so larger letters or spacing must leave room for ten
 * characters, not only for six.
 */
const styles = StyleSheet.create({
  code: {
    ...tabularNums,
    fontSize: 22,
    fontWeight: font.weight.bold,
    letterSpacing: 8,
    textAlign: 'center',
  },
});
