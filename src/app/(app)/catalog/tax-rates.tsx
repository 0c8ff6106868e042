import { TaxRatesListPage } from '@/features/menus/tax-rates/TaxRatesListPage';

export default function TaxRatesRoute() {
  return <TaxRatesListPage />;
}
