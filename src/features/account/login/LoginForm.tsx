/*
 * Shows one of three login steps: the second-factor challenge, the choice of a business, or the
 * form for email and password with Google above it. useLoginFormState holds all the state, and its
 * answers alone decide which step is drawn; nothing here navigates between them. Going back from a
 * later step means calling resetLogin, which clears those answers and so brings the first form
 * back.
 */
import { router } from 'expo-router';
import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import Lock from 'lucide-react-native/icons/lock';
import Mail from 'lucide-react-native/icons/mail';
import ShieldCheck from 'lucide-react-native/icons/shield-check';
import UserPlus from 'lucide-react-native/icons/user-plus';
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { authColors, font, space } from '@/ui/tokens';
import { GoogleEntry } from '../google/GoogleEntry';
import { AuthErrorBox } from '../kit/AuthErrorBox';
import { AuthForm } from '../kit/AuthForm';
import { AuthLink } from '../kit/AuthLink';
import { AuthPrimaryButton } from '../kit/AuthPrimaryButton';
import { AuthSecondaryButton } from '../kit/AuthSecondaryButton';
import { type AuthInput, AuthTextField } from '../kit/AuthTextField';
import { authStyles } from '../kit/authStyles';
import { formatLoginError } from '../rules/signInErrors';
import { MfaChallengeForm } from '../second-factor/MfaChallengeForm';
import { LoginHeading } from './LoginHeading';
import { type LoginOptions, useLoginFormState } from './useLoginFormState';
import { WorkspaceSelector } from './WorkspaceSelector';

/**
 * Taken from the hook's return type, so a change to what the hook returns is checked wherever
 * Credentials uses it.
 */
type LoginState = ReturnType<typeof useLoginFormState>;

export function LoginForm(options: LoginOptions) {
  // The hook runs before the branches below and outlives each step. The typed email and password
  // are therefore still there when someone returns from the business choice or the second factor.
  const state = useLoginFormState(options);
  const { mfaChallenge, workspaceSelector, selectWorkspaceMutation } = state;
  // This must come before the business choice. Choosing a business may itself answer with a
  // challenge, and the login answer that listed the businesses is still held then, so both values
  // are set at once. With the order turned round, the list would stay on screen and hide the
  // challenge.
  if (mfaChallenge) {
    return (
      <MfaChallengeForm
        mfaChallengeToken={mfaChallenge.mfaChallengeToken}
        email={mfaChallenge.email}
        next={options.next}
        prefill={options.prefill}
        submitCode={state.mfaSubmit}
        onCancel={state.resetLogin}
      />
    );
  }
  // Reached when the password was right but the person works in several businesses and has not
  // been placed in one.
  if (workspaceSelector) {
    // The token from the login answer has to travel with the chosen tenantId, since the request
    // for the choice carries no password.
    const { selectorToken } = workspaceSelector;
    // The choice calls its mutation directly, not through signIn, so its pending state and error
    // are read from that mutation and shown in the list. The way back is disabled while the
    // request runs, so that its answer is not reset under it. A complete session needs no handling
    // here: useLogin takes care of it.
    return (
      <View style={authStyles.body}>
        <WorkspaceSelector
          data={workspaceSelector}
          onSelect={(tenantId) => selectWorkspaceMutation.mutate({ selectorToken, tenantId })}
          isPending={selectWorkspaceMutation.isPending}
          error={selectWorkspaceMutation.error}
        />
        <AuthLink
          label="Volver al inicio"
          icon={ArrowLeft}
          muted
          disabled={selectWorkspaceMutation.isPending}
          onPress={state.resetLogin}
        />
      </View>
    );
  }
  // The sign-up button is disabled while an attempt runs, so nobody leaves for another page
  // halfway through a sign-in.
  return (
    <View style={authStyles.body}>
      <LoginHeading title="Bienvenido de vuelta" subtitle="Inicia sesión para continuar" />
      <GoogleEntry login={state.googleLogin} />
      <Credentials state={state} />
      <SignUpInvitation invite={options.invite} disabled={state.isSubmitting} />
      <View style={styles.footer}>
        <ShieldCheck size={12} color={authColors.textLabel} />
        <Text style={styles.small}>Conexión segura</Text>
      </View>
    </View>
  );
}

/**
 * The form, the keyboard's "go" key and the button share onSubmit, which does nothing while an
 * attempt is pending or a field has an error. Errors under the fields come from the local checks;
 * the box above the button shows what the attempt itself ran into.
 */
function Credentials({ state }: { state: LoginState }) {
  const { values, setValues, errors, isSubmitting, onSubmit } = state;
  // Lets the "next" key of the email field move the focus to the password. It is null until that
  // field is mounted, hence the optional call.
  const passwordField = useRef<AuthInput>(null);
  return (
    <AuthForm onSubmit={onSubmit}>
      <AuthTextField
        label="Correo electrónico"
        leftIcon={Mail}
        placeholder="nombre@empresa.cl"
        value={values.email}
        onChangeText={(email) => setValues({ email })}
        error={errors.email}
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="username"
        keyboardType="email-address"
        returnKeyType="next"
        onSubmitEditing={() => passwordField.current?.focus()}
      />
      <AuthTextField
        ref={passwordField}
        label="Contraseña"
        leftIcon={Lock}
        placeholder="••••••••"
        value={values.password}
        onChangeText={(password) => setValues({ password })}
        error={errors.password}
        secureToggle
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete="current-password"
        returnKeyType="go"
        onSubmitEditing={onSubmit}
      />
      <Pressable
        role="link"
        aria-label="Olvidé mi contraseña"
        onPress={() => router.push('/(auth)/forgot-password')}
        style={({ pressed }) => [styles.forgot, pressed && styles.pressed]}
      >
        <Text variant="caption" style={styles.forgotLabel}>
          ¿Olvidaste tu contraseña?
        </Text>
      </Pressable>
      <AuthErrorBox message={formatLoginError(state.submitError)} pending={isSubmitting} />
      <AuthPrimaryButton
        label="Iniciar sesión"
        pendingLabel="Iniciando sesión…"
        pending={isSubmitting}
        onPress={onSubmit}
      />
    </AuthForm>
  );
}

/**
 * Carries an invitation on to the sign-up page, so it is not lost by someone who came to log in
 * first. Without one the params are an empty object, and the route gets no invite key at all.
 */
function SignUpInvitation({ invite, disabled }: { invite?: string; disabled: boolean }) {
  return (
    <View style={styles.signUp}>
      <Text variant="caption" style={styles.question}>
        ¿Todavía no tienes cuenta?
      </Text>
      <AuthSecondaryButton
        label="Crear cuenta"
        icon={UserPlus}
        disabled={disabled}
        onPress={() =>
          router.push({ pathname: '/(auth)/sign-up', params: invite ? { invite } : {} })
        }
      />
    </View>
  );
}

/**
 * The "forgot" link is at least 44 high to be easy to hit, but its margins of -8 above and below
 * give 16 back, so at that height it takes up only 28 in the column.
 */
const styles = StyleSheet.create({
  forgot: { alignSelf: 'flex-end', minHeight: 44, marginVertical: -8, justifyContent: 'center' },
  pressed: { opacity: 0.5 },
  forgotLabel: { fontWeight: font.weight.medium, color: authColors.accent },
  signUp: { gap: space.sm, marginTop: space.md },
  question: { textAlign: 'center', color: authColors.textMuted },
  footer: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
    marginTop: space.sm,
  },
  small: { fontSize: font.size.xs, color: authColors.textLabel },
});
