/*
 * Answers at once that no account was chosen, without asking anybody.
 */
import type { GoogleSignInService } from './types';

export const googleSignIn = {
  isPresent: false,
  chooseAccount: () => Promise.resolve(null),
} satisfies GoogleSignInService;
