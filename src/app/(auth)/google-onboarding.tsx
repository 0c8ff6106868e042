/*
 * Shows the Google onboarding screen, which takes nothing from the address.
 */
import { GoogleOnboardingScreen } from '@/features/account/google-onboarding/GoogleOnboardingScreen';

export default function GoogleOnboardingRoute() {
  return <GoogleOnboardingScreen />;
}
