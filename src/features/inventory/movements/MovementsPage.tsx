/*
 * Shows the full movement history of one item, after the user has picked it if none was given.
 * usePickedItem holds the choice: pick leads from the picker to the history, and clear leads back.
 * Where stock is kept per branch, a notice takes the place of both.
 */
import History from 'lucide-react-native/icons/history';
import { useItemHistory } from '@/domain/stock/inventory/inventoryQueries';
import { PickedItemBar } from '@/domain/stock/inventory/picker/PickedItemBar';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { ListPage } from '@/shell/pages/ListPage';
import { PerBranchNotice } from '../PerBranchNotice';
import { PickItemPage } from '../PickItemPage';
import { useIsStockPerBranch } from '../useIsStockPerBranch';
import { usePickedItem } from '../usePickedItem';
import { MovementRow } from './MovementRow';

type MovementsPageProps = {
  /** Of the item that the screen opens with. */
  itemId?: string;
};

export function MovementsPage({ itemId }: MovementsPageProps) {
  const { item, pick, clear } = usePickedItem(itemId);
  // Comes before the check for an item, so the notice shows even when the page was opened with
  // one.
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
  return <ItemMovements item={item} onBack={clear} />;
}

type ItemMovementsProps = { item: InventoryItem; onBack: () => void };

/**
 * A component of its own because its query needs an item id, and a hook can't be called
 * conditionally in MovementsPage. Going back unmounts it.
 */
function ItemMovements({ item, onBack }: ItemMovementsProps) {
  const query = useItemHistory(item.id);
  return (
    <ListPage
      title="Movimientos"
      description={item.name}
      intro={<PickedItemBar item={item} onChange={onBack} />}
      query={query}
      rows={query.data?.items}
      separator="discLine"
      renderRow={(movement) => <MovementRow movement={movement} unit={item.unit} />}
      errorLabel="No se pudieron cargar los movimientos."
      emptyLabel="Sin movimientos registrados."
      emptyIcon={History}
    />
  );
}
