import { Redirect } from 'expo-router';
import { useHasAccountSession } from '@/core/session/accountTokenStore';
import { BusinessesScreen } from './BusinessesScreen';

/** The home of an account as long as no business is entered. */
export function BusinessesPage({ code }: { code?: string }) {
  if (!useHasAccountSession()) return <Redirect href="/(auth)/login" />;
  return <BusinessesScreen initialCode={code} />;
}
