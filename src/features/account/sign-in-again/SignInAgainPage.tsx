/*
 * Lets the user whose session has ended back in. While an account session remains, the button
 * enters the business again through it, with no password; otherwise the password, Google or both
 * are offered through the login form state. When that state carries a second-factor challenge, the
 * code form takes the place of this one. The other way out is to sign in as somebody else, which
 * after a confirmation clears the session and goes to the login route.
 */
import { useMutation } from '@tanstack/react-query';
import { router } from 'expo-router';
import Lock from 'lucide-react-native/icons/lock';
import { useState } from 'react';
import { useHasAccountSession } from '@/core/session/accountTokenStore';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { clearSession } from '@/core/session/signOut';
import type { User } from '@/core/session/types';
import { confirmDestructive } from '@/ui';
import { GoogleEntry } from '../google/GoogleEntry';
import { hasGoogleSignIn } from '../google/googleProfile';
import { AuthErrorBox } from '../kit/AuthErrorBox';
import { AuthForm } from '../kit/AuthForm';
import { AuthHeader } from '../kit/AuthHeader';
import { AuthLink } from '../kit/AuthLink';
import { AuthPrimaryButton } from '../kit/AuthPrimaryButton';
import { AuthShell } from '../kit/AuthShell';
import { AuthTextField } from '../kit/AuthTextField';
import { useLoginFormState } from '../login/useLoginFormState';
import { accountErrorText, formatLoginError } from '../rules/signInErrors';
import { MfaChallengeForm } from '../second-factor/MfaChallengeForm';

const ACCOUNT_ENDED = 'También se cerró la sesión de tu cuenta. Entrá de nuevo.';

export function SignInAgainPage() {
  // It stays in sight until the app behind it is in front again.
  const [user] = useState(() => useCurrentUserStore.getState().user);
  // Without a user there is nobody to ask for, and the shell stays empty.
  return <AuthShell>{user ? <SignInAgainForm user={user} /> : null}</AuthShell>;
}

function SignInAgainForm({ user }: { user: User }) {
  const hasAccount = useHasAccountSession();
  const state = useLoginFormState({ returning: user });
  // Enters the business the user was in, by its tenant id. Being a mutation, it keeps the error
  // and the pending flag that the form below shows.
  const entry = useMutation({ mutationFn: () => state.enterBusiness(user.tenantId) });
  const { values, setValues, errors, mfaChallenge } = state;
  // This early return has to stay below the hooks, which must run in the same order on each
  // render.
  if (mfaChallenge) {
    return (
      <MfaChallengeForm
        mfaChallengeToken={mfaChallenge.mfaChallengeToken}
        email={mfaChallenge.email}
        submitCode={state.mfaSubmit}
        onCancel={state.resetLogin}
      />
    );
  }
  // Who has neither came in with Google.
  const hasPassword = user.hasPassword || !hasGoogleSignIn;
  // Where the account has ended, too, that shows with the first attempt to enter from it.
  const hasAccountEnded = !hasAccount && entry.isError;
  // Follows hasAccount from render to render: when a failed entry also ends the account session,
  // the next submit is a login instead of another entry.
  const submit = hasAccount ? () => entry.mutate() : state.onSubmit;
  // With an account, the error of the entry counts. Without one, a login error goes first and
  // ACCOUNT_ENDED fills in while there is none: after a failed entry that ended the account the
  // user reads ACCOUNT_ENDED, and after a refused password the text for that.
  const problem = hasAccount
    ? entry.error && accountErrorText(entry.error)
    : (formatLoginError(state.submitError) ?? (hasAccountEnded ? ACCOUNT_ENDED : null));
  const isPending = entry.isPending || state.isSubmitting;
  return (
    <AuthForm onSubmit={submit}>
      <AuthHeader
        icon={Lock}
        title="Tu sesión se cerró"
        subtitle={`Lo que escribías sigue acá. Entrá de nuevo como ${user.email} para seguir.`}
      />
      {hasAccount ? null : <GoogleEntry login={state.googleLogin} isOnlyWay={!hasPassword} />}
      {hasAccount || !hasPassword ? null : (
        <AuthTextField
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
          onSubmitEditing={submit}
        />
      )}
      <AuthErrorBox message={problem} pending={isPending} />
      {hasAccount || hasPassword ? (
        <AuthPrimaryButton
          label="Seguir"
          pendingLabel="Entrando…"
          pending={isPending}
          onPress={submit}
        />
      ) : null}
      <AuthLink
        label="Entrar con otra cuenta"
        muted
        disabled={isPending}
        onPress={() =>
          confirmDestructive({
            title: '¿Entrar con otra cuenta?',
            message: `Se pierde lo que ${user.firstName} estaba escribiendo.`,
            confirmLabel: 'Entrar con otra',
            onConfirm: () => void leave(),
          })
        }
      />
    </AuthForm>
  );
}

async function leave() {
  // Awaited, so that the login route does not open while the old session is still being cleared.
  await clearSession();
  router.replace('/(auth)/login');
}
