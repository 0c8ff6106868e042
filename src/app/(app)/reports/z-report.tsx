import { AppPlaceholder } from '@/ui';

export default function ZReportRoute() {
  return <AppPlaceholder title="Cierre Z" emoji="📈" />;
}
