import { AppPlaceholder } from '@/ui';

export default function TaxRatesListPage() {
  return <AppPlaceholder title="Tasas de Impuesto" emoji="📖" />;
}
