/*
 * Takes the user from a list of ingredients to the receiving form and back. The picked item
 * decides which one shows: without it the list, with it the form. Changing the item and finishing
 * a receipt both clear it, which leads back to the list. When stock is kept per branch, a notice
 * replaces both.
 */
import PackagePlus from 'lucide-react-native/icons/package-plus';
import { PickedItemBar } from '@/domain/stock/inventory/picker/PickedItemBar';
import { PlainPage } from '@/shell/pages/PlainPage';
import { PerBranchNotice } from '../PerBranchNotice';
import { PickItemPage } from '../PickItemPage';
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
  // Both views spread this, so the title stays the same between them.
  const page = { title: 'Recepción', create: false } as const;
  if (!item) return <PickItemPage {...page} description="Elegí un ingrediente" onPick={pick} />;
  return (
    <PlainPage {...page} isForm description={item.name}>
      <PickedItemBar item={item} onChange={clear} />
      <ReceiveForm item={item} onDone={clear} />
    </PlainPage>
  );
}
