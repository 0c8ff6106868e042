/*
 * Serves the tax rates list, a settings feature, under the catalog.
 */
import { TaxRatesListPage } from '@/features/settings/taxes/TaxRatesListPage';

export default function TaxRatesRoute() {
  return <TaxRatesListPage />;
}
