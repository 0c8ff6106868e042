import { AppPlaceholder } from '@/ui';

export default function SettingsTaxesRoute() {
  return <AppPlaceholder title="Impuestos" emoji="⚙️" />;
}
