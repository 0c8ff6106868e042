/*
 * Lets the user pick an ingredient and opens the adjusting sheet for it. When stock is kept per
 * branch, a notice pointing to the current stock screen takes the place of the list.
 */
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import { useState } from 'react';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { Text } from '@/ui';
import { PerBranchNotice } from '../PerBranchNotice';
import { PickItemPage } from '../PickItemPage';
import { useIsStockPerBranch } from '../useIsStockPerBranch';
import { AdjustStockSheet } from './AdjustStockSheet';

export function AdjustmentsPage() {
  // The sheet is rendered just while an item is held here; closing it sets null and leaves the
  // list.
  const [item, setItem] = useState<InventoryItem | null>(null);
  // The early return comes after both hooks, so their order stays the same whichever view is
  // shown.
  if (useIsStockPerBranch()) {
    return (
      <PerBranchNotice
        title="Ajustes"
        description="Ajuste / conteo / merma"
        icon={ClipboardList}
        text="En modo por sucursal, ajustá el stock desde Stock Actual."
      />
    );
  }
  return (
    <PickItemPage
      title="Ajustes"
      description="Elegí un ingrediente para ajustar"
      intro={
        <Text variant="caption" tone="faint">
          Ajuste (+/−), conteo real o merma. Queda registrado en Movimientos.
        </Text>
      }
      onPick={setItem}
    >
      {item ? <AdjustStockSheet item={item} onClose={() => setItem(null)} /> : null}
    </PickItemPage>
  );
}
