/*
 * Wraps `signInWithGoogle` in a mutation without variables, so `mutate()` uses the handler and
 * e-mail given here.
 */
import { useMutation } from '@tanstack/react-query';
import { type OnAccountSession, signInWithGoogle } from './signInWithGoogle';

export const useGoogleLogin = (
  onAccountSession?: OnAccountSession,
  onError?: (error: Error) => void,
  email?: string,
) => useMutation({ mutationFn: () => signInWithGoogle(onAccountSession, email), onError });
