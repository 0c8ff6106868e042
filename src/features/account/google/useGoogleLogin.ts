import { useMutation } from '@tanstack/react-query';
import { type OnAccountSession, signInWithGoogle } from './signInWithGoogle';

export const useGoogleLogin = (
  onAccountSession?: OnAccountSession,
  onError?: (error: Error) => void,
) => useMutation({ mutationFn: () => signInWithGoogle(onAccountSession), onError });
