/*
 * Shows one inventory item: its stock, settings, actions, usage, suppliers and recent movements.
 * The item is loaded by id, and RecordPage hands it to the function that draws the sections.
 * ItemUsageSection and ItemSuppliersSection take the id, while the others work from the loaded
 * item.
 */
import { useIsFocused } from 'expo-router';
import CircleDot from 'lucide-react-native/icons/circle-dot';
import Coins from 'lucide-react-native/icons/coins';
import TriangleAlert from 'lucide-react-native/icons/triangle-alert';
import { withUnit } from '@/core/text/quantity';
import { useInventoryItem } from '@/domain/stock/inventory/inventoryQueries';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { formatUnitCost } from '@/domain/stock/purchases/orderTexts';
import { ItemSuppliersSection } from '@/domain/stock/suppliers/links/ItemSuppliersSection';
import { RecordPage } from '@/shell/pages/RecordPage';
import { DetailCard, DetailRow } from '@/ui';
import { ItemActions } from './ItemActions';
import { ItemUsageSection } from './ItemUsageSection';
import { RecentMovements } from './RecentMovements';
import { StockHeroCard } from './StockHeroCard';

export function InventoryItemDetailPage({ id }: { id: string }) {
  // Read once and passed to both the item query and the movements, so the two follow the same
  // focus state.
  const isInView = useIsFocused();
  const query = useInventoryItem(id, isInView);
  // The title has a general wording until the name is there. The description uses || so that an
  // empty SKU, not just a missing one, gives way to the unit.
  return (
    <RecordPage
      title={query.data?.name ?? 'Ítem de inventario'}
      description={query.data?.sku || query.data?.unit}
      query={query}
      errorLabel="No se pudo cargar el ítem."
    >
      {(item) => (
        <>
          <StockHeroCard item={item} />
          <ItemSettings item={item} />
          <ItemActions item={item} />
          <ItemUsageSection itemId={id} />
          <ItemSuppliersSection itemId={id} unit={item.unit} />
          <RecentMovements item={item} isInView={isInView} />
        </>
      )}
    </RecordPage>
  );
}

/**
 * The reorder point and the cost are optional and leave no row when unset. The state row stays in
 * either case, so the card is never empty.
 */
const ItemSettings = ({
  item: { reorderPoint, unitCost, unit, isActive },
}: {
  item: InventoryItem;
}) => (
  <DetailCard>
    {reorderPoint ? (
      <DetailRow
        icon={TriangleAlert}
        label="Punto de reorden"
        value={withUnit(reorderPoint, unit)}
      />
    ) : null}
    {unitCost ? (
      <DetailRow icon={Coins} label="Costo unitario" value={formatUnitCost(unitCost)} />
    ) : null}
    <DetailRow icon={CircleDot} label="Estado" value={isActive ? 'Activo' : 'Inactivo'} />
  </DetailCard>
);
