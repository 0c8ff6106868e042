import { AppPlaceholder } from '@/ui';

export default function PaymentMethodsReportRoute() {
  return <AppPlaceholder title="Pagos y Propinas" emoji="📈" />;
}
