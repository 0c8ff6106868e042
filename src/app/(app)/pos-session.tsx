import { AppPlaceholder } from '@/ui';

export default function PosSessionRoute() {
  return <AppPlaceholder title="Caja Principal" emoji="⚡" />;
}
