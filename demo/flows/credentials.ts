/*
 * Checks who somebody is, by password, by Google token or by a second factor, against the accounts
 * and challenges in the shared state. A sign-in with two steps leaves a challenge behind after the
 * first one and hands out its id as the token. passSecondFactor later looks up that id, compares
 * the code and removes the challenge. Failed passwords are counted on the account itself, which
 * also holds the end of its lock.
 */
import { newId } from '../engine/ids';
import { Refusal } from '../engine/refusal';
import type { Service } from '../engine/service';
import { type Account, type Challenge, findIn, put, type SignIn, type State } from '../state';

/** Every e-mailed code and every authenticator code of the sample people. */
export const SAMPLE_CODE = '123456';
const SAMPLE_BACKUP_CODE = 'BOLD2026';

const ATTEMPTS_BEFORE_LOCK = 5;
const LOCK_MINUTES = 15;

export const findAccount = (state: State, email: string): Account | undefined =>
  findIn(state.accounts, (account) => account.email === email.trim().toLowerCase());

/**
 * An unknown e-mail and a wrong password give the same answer, so it does not reveal which of the
 * two was wrong.
 */
const wrongCredentials = () => new Refusal(401, null, 'Invalid credentials');

/**
 * A lock ends by itself once its time is reached; nothing has to clear lockedUntil.
 */
function refuseLocked(account: Account, now: Date): void {
  if (!account.lockedUntil || new Date(account.lockedUntil) <= now) return;
  throw new Refusal(423, 'ACCOUNT_LOCKED', 'Cuenta bloqueada temporalmente.', {
    headers: { 'X-Locked-Until': account.lockedUntil },
  });
}

/** The person behind an e-mail and a password; too many wrong ones lock the account. */
export function checkPassword(service: Service, email: string, password: string): Account {
  const account = findAccount(service.state, email);
  if (!account) throw wrongCredentials();
  const now = service.clock.now();
  // Comes before the comparison, so even the right password is refused during a lock, and tries
  // made meanwhile are not counted.
  refuseLocked(account, now);
  // An account created through Google has null here, which equals no text, so it cannot enter by
  // password.
  if (account.password === password) {
    account.failedAttempts = 0;
    return account;
  }
  account.failedAttempts += 1;
  // Four wrong passwords answer 401. The fifth, at 10:00, sets the lock to 10:15 and answers 423.
  // The counter starts again at zero, which gives five new tries after the lock.
  if (account.failedAttempts >= ATTEMPTS_BEFORE_LOCK) {
    account.failedAttempts = 0;
    account.lockedUntil = new Date(now.getTime() + LOCK_MINUTES * 60_000).toISOString();
    // This throws at once, because the lock just set lies ahead of the same now. The line below is
    // reached only before the fifth failure.
    refuseLocked(account, now);
  }
  throw wrongCredentials();
}

/** Google's proof of identity is only an e-mail here: there is no Google to ask. */
export function emailOfGoogleToken(idToken: string): string {
  if (idToken.includes('@')) return idToken.trim().toLowerCase();
  throw wrongCredentials();
}

export function checkNewPassword(password: string): void {
  // Wants eight characters, a digit and a capital from A to Z; "Ñ" alone does not count as the
  // capital.
  if (password.length >= 8 && /[A-Z]/.test(password) && /\d/.test(password)) return;
  throw new Refusal(400, 'WEAK_PASSWORD', 'La contraseña es débil.');
}

export const openChallenge = (
  state: State,
  kind: Challenge['kind'],
  ownerId: string,
  enteredFrom: SignIn['enteredFrom'] = null,
): string => put(state.challenges, { id: newId(), kind, ownerId, enteredFrom }).id;

export function askSecondFactor(
  state: State,
  kind: 'account' | 'business',
  ownerId: string,
  email: string,
  enteredFrom: SignIn['enteredFrom'] = null,
) {
  const mfaChallengeToken = openChallenge(state, kind, ownerId, enteredFrom);
  return { status: 'mfa_required', mfaChallengeToken, email };
}

export function readChallenge(state: State, kind: Challenge['kind'], id: string): Challenge {
  const challenge = state.challenges.get(id);
  // The kind has to match too, so a challenge opened for an account cannot be used for a business.
  // A missing id gets the same refusal.
  if (challenge?.kind === kind) return challenge;
  throw new Refusal(401, 'TOKEN_EXPIRED', 'El paso venció. Vuelve a iniciar sesión.');
}

/** Answers what was passed; a wrong code leaves the challenge open for another try. */
export function passSecondFactor(
  state: State,
  kind: 'account' | 'business',
  id: string,
  code: string,
): Challenge {
  const challenge = readChallenge(state, kind, id);
  if (code !== SAMPLE_CODE && code !== SAMPLE_BACKUP_CODE) {
    throw new Refusal(401, 'INVALID_MFA_CODE', 'El código no es correcto.');
  }
  // A challenge works once: using the same token again ends in TOKEN_EXPIRED.
  state.challenges.delete(id);
  return challenge;
}
