import { AppPlaceholder } from '@/ui';

export default function LoyaltyHistoryRoute() {
  return <AppPlaceholder title="Historial de Redenciones" emoji="💗" />;
}
