import { AppPlaceholder } from '@/ui';

export default function PosTerminalSettingsRoute() {
  return <AppPlaceholder title="Terminal de ventas" emoji="⚙️" />;
}
