import PackagePlus from 'lucide-react-native/icons/package-plus';
import { ItemPicker } from '@/domain/stock/inventory/picker/ItemPicker';
import { PickedItemBar } from '@/domain/stock/inventory/picker/PickedItemBar';
import { PlainPage } from '@/shell/pages/PlainPage';
import { PerBranchNotice } from '../PerBranchNotice';
import { useIsStockPerBranch } from '../useIsStockPerBranch';
import { usePickedItem } from '../usePickedItem';
import { ReceiveForm } from './ReceiveForm';

/** Goods that arrive without an order, one item after the other. */
export function ReceiveStockPage() {
  const { item, pick, clear } = usePickedItem();
  if (useIsStockPerBranch()) {
    return (
      <PerBranchNotice
        title="Recepción"
        description="Ingreso de mercadería"
        icon={PackagePlus}
        text="En modo por sucursal, ingresá stock desde Ajustes."
      />
    );
  }
  return (
    <PlainPage
      title="Recepción"
      description={item?.name ?? 'Elegí un ingrediente'}
      create={false}
      scrollResetKey={item?.id ?? ''}
    >
      {item ? (
        <>
          <PickedItemBar item={item} onChange={clear} />
          <ReceiveForm key={item.id} item={item} onDone={clear} />
        </>
      ) : (
        <ItemPicker onPick={pick} />
      )}
    </PlainPage>
  );
}
