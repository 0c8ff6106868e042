/*
 * Puts the state of the stock above the links to the other inventory sections. One query object
 * drives the pulling, the loading and error states and the retry, while the remaining fields of
 * the hook go to StockOverview. Without the view permission just the links are rendered and
 * pulling is left undefined.
 */
import { PlainPage } from '@/shell/pages/PlainPage';
import { pageState, usePull, useReadAtReturn } from '@/shell/pages/pageQuery';
import { StateView } from '@/ui';
import { InventorySections } from './InventorySections';
import { StockOverview } from './StockOverview';
import { useInventoryOverview } from './useInventoryOverview';

export function InventoryOverviewPage() {
  const { canView, query, ...stock } = useInventoryOverview();
  const pulling = usePull(query);
  const state = pageState(query);
  useReadAtReturn(query);
  return (
    <PlainPage
      title="Inventario"
      description="Cómo está tu stock"
      pulling={canView ? pulling : undefined}
    >
      {canView ? (
        <StateView
          loading={state === 'loading'}
          error={state === 'failed'}
          errorLabel="No se pudo cargar el estado del inventario."
          onRetry={() => void query.refetch()}
        >
          <StockOverview {...stock} />
        </StateView>
      ) : null}
      <InventorySections isAlone={!canView} below={state} />
    </PlainPage>
  );
}
