import History from 'lucide-react-native/icons/history';
import { useInventoryItemTransactions } from '@/domain/stock/inventory/inventoryQueries';
import { PickedItemBar } from '@/domain/stock/inventory/picker/PickedItemBar';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { PlainPage } from '@/shell/pages/PlainPage';
import { LIST_PAGE_LIMIT } from '@/ui';
import { PerBranchNotice } from '../PerBranchNotice';
import { PickItemPage } from '../PickItemPage';
import { useIsStockPerBranch } from '../useIsStockPerBranch';
import { usePickedItem } from '../usePickedItem';
import { MovementList } from './MovementList';

type MovementsPageProps = {
  /** Of the item that the screen opens with. */
  itemId?: string;
};

export function MovementsPage({ itemId }: MovementsPageProps) {
  const { item, pick, clear } = usePickedItem(itemId);
  if (useIsStockPerBranch()) {
    return (
      <PerBranchNotice
        title="Movimientos"
        description="Historial de stock"
        icon={History}
        text="En modo por sucursal, el historial vive en cada ajuste de stock."
      />
    );
  }
  if (!item) {
    return <PickItemPage title="Movimientos" description="Elegí un insumo" onPick={pick} />;
  }
  return (
    <PlainPage title="Movimientos" description={item.name}>
      <ItemMovements item={item} onBack={clear} />
    </PlainPage>
  );
}

type ItemMovementsProps = { item: InventoryItem; onBack: () => void };

function ItemMovements({ item, onBack }: ItemMovementsProps) {
  const query = useInventoryItemTransactions(item.id, { limit: LIST_PAGE_LIMIT });
  return (
    <>
      <PickedItemBar item={item} onChange={onBack} />
      <MovementList query={query} unit={item.unit} />
    </>
  );
}
