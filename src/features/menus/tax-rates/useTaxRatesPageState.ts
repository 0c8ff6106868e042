/*
 * Derives what the tax rates page shows from one query: the sorted rows, their health and a
 * summary, with no rates standing in until data arrives.
 */
import { useTaxRates } from '@/domain/branches/tax-rates/taxRateQueries';
import { sortRates, summarizeRates, taxHealth } from './taxRateRules';

export function useTaxRatesPageState() {
  const { data: rates = [], isLoading, isError, isRefetching, refetch } = useTaxRates();
  const health = taxHealth(rates);
  return {
    items: sortRates(rates),
    health,
    isLoading,
    isError,
    summary: isLoading ? 'Cargando…' : summarizeRates(rates, health),
    refetch: () => void refetch(),
    isRefreshing: isRefetching,
  };
}
