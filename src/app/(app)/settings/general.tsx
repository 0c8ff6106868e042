import { AppPlaceholder } from '@/ui';

export default function GeneralSettingsRoute() {
  return <AppPlaceholder title="Identidad y recibo" emoji="⚙️" />;
}
