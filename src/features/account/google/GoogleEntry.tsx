import { AuthDivider } from '../kit/AuthDivider';
import { AuthErrorBox } from '../kit/AuthErrorBox';
import { formatGoogleError } from '../rules/signInErrors';
import { GoogleSignInButton } from './GoogleSignInButton';
import { hasGoogleSignIn } from './googleProfile';
import type { useGoogleLogin } from './useGoogleLogin';

type GoogleEntryProps = {
  login: ReturnType<typeof useGoogleLogin>;
  /** No password will do instead. */
  isOnlyWay?: boolean;
};

/** Google above the fields of a form, or nothing where it can't be used. */
export function GoogleEntry({ login, isOnlyWay = false }: GoogleEntryProps) {
  if (!hasGoogleSignIn) return null;
  return (
    <>
      <GoogleSignInButton onPress={() => login.mutate()} disabled={login.isPending} />
      <AuthErrorBox message={formatGoogleError(login.error)} pending={login.isPending} />
      {isOnlyWay ? null : <AuthDivider />}
    </>
  );
}
