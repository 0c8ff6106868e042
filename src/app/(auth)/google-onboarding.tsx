import { AppPlaceholder } from '@/ui';

export default function GoogleOnboardingScreen() {
  return <AppPlaceholder title="Completar registro" emoji="👋" />;
}
