/*
 * Sends people from the bare address to where they belong.
 */
import { Redirect } from 'expo-router';
import { useHasAccountSession } from '@/core/session/accountTokenStore';
import { useIsAuthenticated } from '@/core/session/currentUserStore';

export default function Index() {
  const isSignedIn = useIsAuthenticated();
  const hasAccount = useHasAccountSession();
  // Being signed in to a business comes first, whether or not an account session exists too.
  if (isSignedIn) return <Redirect href="/(app)" />;
  return <Redirect href={hasAccount ? '/(auth)/businesses' : '/(auth)/login'} />;
}
