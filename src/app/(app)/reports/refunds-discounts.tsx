import { AppPlaceholder } from '@/ui';

export default function RefundsDiscountsReportRoute() {
  return <AppPlaceholder title="Devoluciones y Descuentos" emoji="📈" />;
}
