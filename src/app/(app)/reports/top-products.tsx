import { AppPlaceholder } from '@/ui';

export default function TopProductsReportRoute() {
  return <AppPlaceholder title="Top & Bottom Productos" emoji="📈" />;
}
