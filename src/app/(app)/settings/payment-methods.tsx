import { AppPlaceholder } from '@/ui';

export default function SettingsPaymentMethodsRoute() {
  return <AppPlaceholder title="Métodos de pago" emoji="⚙️" />;
}
