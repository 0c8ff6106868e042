import { AppPlaceholder } from '@/ui';

export default function SettingsPrintersRoute() {
  return <AppPlaceholder title="Impresoras" emoji="⚙️" />;
}
