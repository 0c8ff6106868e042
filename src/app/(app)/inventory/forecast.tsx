import { AppPlaceholder } from '@/ui';

export default function InventoryForecastRoute() {
  return <AppPlaceholder title="Pronóstico de Demanda" emoji="📦" />;
}
