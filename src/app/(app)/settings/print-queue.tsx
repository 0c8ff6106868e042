import { AppPlaceholder } from '@/ui';

export default function PrintQueueRoute() {
  return <AppPlaceholder title="Cola de impresión" emoji="⚙️" />;
}
