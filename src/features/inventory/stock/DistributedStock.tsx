/*
 * Shows what one branch has of each variant, or asks for a branch while there is none. The outer
 * component settles that before the inner one mounts, so stock and summary are asked for only with
 * an id at hand. The two are read apart, and the rows don't wait for the totals.
 */
import Package from 'lucide-react-native/icons/package';
import { useInventory, useInventorySummary } from '@/domain/stock/branch-stock/branchStockQueries';
import { variantTitle } from '@/domain/stock/branch-stock/variantTitle';
import { StockRowFace } from '@/domain/stock/inventory/StockRowFace';
import { ListPage } from '@/shell/pages/ListPage';
import { PlainPage } from '@/shell/pages/PlainPage';
import { LIST_PAGE_LIMIT, Text } from '@/ui';
import { StockSummaryCards } from './StockSummaryCards';

/**
 * Shared by both views, so the heading stays the same once a branch is chosen.
 */
const HEADER = { title: 'Stock actual', description: 'Existencias de esta sucursal' };

/** What one branch has of each variant. It is only read here. */
export function DistributedStock({ branchId }: { branchId: string | null }) {
  // An empty id counts as none, just like null.
  if (branchId) return <BranchStock branchId={branchId} />;
  return (
    <PlainPage {...HEADER}>
      <Text variant="caption" tone="muted">
        Elegí una sucursal para ver su stock.
      </Text>
    </PlainPage>
  );
}

function BranchStock({ branchId }: { branchId: string }) {
  const query = useInventory(branchId, LIST_PAGE_LIMIT);
  // Only the data is taken: without a summary, be it late or failed, the cards are left out and
  // the list stands alone.
  const { data: totals } = useInventorySummary(branchId);
  return (
    <ListPage
      {...HEADER}
      query={query}
      rows={query.data?.items}
      renderRow={(row) => (
        <StockRowFace
          name={variantTitle(row)}
          detail={row.variantSku || '—'}
          quantityOnHand={row.quantityOnHand}
          reorderPoint={row.reorderPoint}
        />
      )}
      intro={
        totals ? (
          <StockSummaryCards
            count={totals.totalVariants}
            countLabel="Variantes"
            belowReorderCount={totals.belowReorderCount}
            inventoryValue={totals.inventoryValue}
          />
        ) : null
      }
      errorLabel="No se pudo cargar el stock."
      emptyLabel="Sin existencias en esta sucursal."
      emptyIcon={Package}
    />
  );
}
