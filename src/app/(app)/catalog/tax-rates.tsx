import { TaxRatesListPage } from '@/features/taxes/TaxRatesListPage';

export default function TaxRatesRoute() {
  return <TaxRatesListPage />;
}
