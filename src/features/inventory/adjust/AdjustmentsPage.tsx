import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import { useState } from 'react';
import { ItemPicker } from '@/domain/stock/inventory/picker/ItemPicker';
import type { InventoryItem } from '@/domain/stock/inventory/types';
import { PlainPage } from '@/shell/pages/PlainPage';
import { Text } from '@/ui';
import { PerBranchNotice } from '../PerBranchNotice';
import { useIsStockPerBranch } from '../useIsStockPerBranch';
import { AdjustStockSheet } from './AdjustStockSheet';

export function AdjustmentsPage() {
  const [item, setItem] = useState<InventoryItem | null>(null);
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
    <PlainPage title="Ajustes" description="Elegí un ingrediente para ajustar">
      <Text variant="caption" tone="faint">
        Ajuste (+/−), conteo real o merma. Queda registrado en Movimientos.
      </Text>
      <ItemPicker onPick={setItem} />
      {item ? <AdjustStockSheet item={item} onClose={() => setItem(null)} /> : null}
    </PlainPage>
  );
}
