import { AppPlaceholder } from '@/ui';

export default function SettingsOverviewPage() {
  return <AppPlaceholder title="Configuración" emoji="⚙️" />;
}
