/*
 * Runs the check of a mailed code and the sending of a new one. The last digit starts the check,
 * and either its answer or the session found by signing in with the pending password goes to
 * `entry.continueFromSession`. That sign-in is the way to settle a refusal which may only echo an
 * earlier, accepted try. The token and `mayBeVerified` outlast a single check, so that the next
 * one builds on what the last one left.
 */
import { useMutation } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { accountApi, isVerificationRequired } from '@/core/api/accountApi';
import { isLeftOpen } from '@/core/errors/failedWrite';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { addToast } from '@/core/notices/addToast';
import { takeStep } from '@/core/writes/takeStep';
import { accountErrorText, errorCodeOf } from '../rules/signInErrors';
import type { useAccountEntry } from '../useAccountEntry';
import { clearPendingPassword, pendingPasswordOf } from './pendingPassword';
import { useCooldown } from './useCooldown';

export const CODE_LENGTH = 6;
const RESEND_COOLDOWN_S = 60;
/**
 * Shared by the success and the failure of a resend, as both speak of the same thing.
 */
const RESEND_NOTICE = 'resend';

type VerifyEmailOptions = {
  email: string;
  verificationToken: string;
  entry: ReturnType<typeof useAccountEntry>;
};

export function useVerifyEmail({ email, verificationToken, entry }: VerifyEmailOptions) {
  const [code, setCode] = useState('');
  // Replaced when a login answers that the address is still unverified, as later checks must send
  // the token of that answer.
  const [token, setToken] = useState(verificationToken);
  const [mayBeVerified, setMayBeVerified] = useState(false);
  const cooldown = useCooldown(RESEND_COOLDOWN_S);
  // Passed as the cleanup, so the password is forgotten when the screen goes and not when it
  // opens.
  useEffect(() => clearPendingPassword, []);

  /** A code counts once. When its answer was lost, the password tells whether it was accepted. */
  async function signInIfVerified() {
    // Set before looking, so that it still holds where no password is kept or the login throws.
    // Only a login that asks for verification takes it back, since the code then did not count.
    setMayBeVerified(true);
    const password = pendingPasswordOf(email);
    const answer = password && (await accountApi.login(email, password));
    if (!answer) return null;
    if (!isVerificationRequired(answer)) return answer;
    setMayBeVerified(false);
    setToken(answer.verificationToken);
    setCode('');
    tellOfNewCode(email);
    return null;
  }

  const verification = useMutation({
    mutationFn: async (typed: string) =>
      entry.continueFromSession(
        await takeStep({
          send: () => accountApi.verifyEmail(email, typed, token),
          // Once an earlier try may have counted, any refusal can be its echo. Before that, only a
          // 401 that does not name a wrong code is looked into.
          isEcho: (refusal) => mayBeVerified || isUsedUp(refusal),
          read: signInIfVerified,
        }),
      ),
    onError(error) {
      // Other failures leave the digits in place, so that they can be sent once more.
      if (isWrong(error)) setCode('');
      // Over a silent line nobody has looked yet.
      if (isLeftOpen(error)) setMayBeVerified(true);
    },
  });
  const resending = useMutation({
    mutationFn: () => accountApi.resendCode(email),
    onSuccess() {
      // Restarted only on success: after a failure the count is still at zero and another try is
      // possible at once.
      cooldown.restart();
      tellOfNewCode(email);
      // The earlier code may have arrived after all, and is being checked.
      if (verification.isPending) return;
      verification.reset();
      setCode('');
    },
    onError: (error) =>
      addToast({
        color: 'danger',
        title: 'No se pudo reenviar',
        description: accountErrorText(error),
        dedupeKey: RESEND_NOTICE,
      }),
  });

  return {
    code,
    /** The last digit sends the code. */
    onChangeCode(text: string) {
      setCode(text);
      // An edit after a failure takes its error away, and with it `invalid`. While a check is
      // pending, a full code is shown but not sent a second time.
      if (verification.isError) verification.reset();
      if (text.length === CODE_LENGTH && !verification.isPending) verification.mutate(text);
    },
    isVerifying: verification.isPending,
    error: verification.error && verificationErrorText(verification.error),
    /** Nobody could tell: signing in shows it. */
    mayBeVerified: mayBeVerified && verification.isError,
    invalid: verification.isError,
    resend() {
      if (cooldown.left === 0 && !resending.isPending) resending.mutate();
    },
    isResending: resending.isPending,
    cooldown: cooldown.left,
  };
}

const isWrong = (error: unknown) => errorCodeOf(error) === 'ACCOUNT_CODE_INVALID';

/** Some services refuse a wrong code with a 401, too. */
const isUsedUp = (error: unknown) => httpStatusOf(error) === 401 && !isWrong(error);

const verificationErrorText = (error: unknown) =>
  isUsedUp(error) ? 'Ese código ya se usó o venció.' : accountErrorText(error);

const tellOfNewCode = (email: string) =>
  addToast({
    color: 'success',
    title: 'Te mandamos un código nuevo',
    description: email,
    dedupeKey: RESEND_NOTICE,
  });
