/*
 * Composes the details step from cards that depend on the dining mode, the table and the
 * permissions. The store gives the order's facts, while the mode object tells whether the dining
 * mode was really chosen. Customers can be opened for choosing only with the right to view them;
 * without it, a customer already on the order can just be removed.
 */
import { useCan } from '@/core/permissions/grants';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { AsItWas } from '@/ui/screen/AsItWas';
import type { ModeChoice } from '../useModeChoice';
import { AssignedCustomer } from './AssignedCustomer';
import { CartTablePicker } from './CartTablePicker';
import { CustomerRow } from './CustomerRow';
import { DeliveryNote } from './DeliveryNote';
import { DiningModeCard } from './DiningModeCard';
import { OrderNoteCard } from './OrderNoteCard';
import { useCustomerName } from './useCustomerName';

type CartStepDetailsProps = {
  mode: ModeChoice;
  onOpenCustomer: () => void;
  onSave: () => void;
};

/** What kitchen and checkout need besides the items. */
export function CartStepDetails({ mode, onOpenCustomer, onSave }: CartStepDetailsProps) {
  const mayAssignCustomer = useCan('CUSTOMERS_VIEW');
  const customer = useCustomerName();
  const diningMode = useActiveOrderStore((cart) => cart.diningMode);
  const hasTable = useActiveOrderStore((cart) => cart.place.tableId !== null);
  // An empty cart stands for a finished sale here, and keeps the step as it was while the sheet
  // leaves.
  const isSold = useActiveOrderStore((cart) => cart.items.length === 0);
  // A table is enough by itself. Without one, the stored mode counts only once chosen, because the
  // store holds a mode before anyone picks it.
  const eatsHere = hasTable || (mode.isChosen && diningMode === 'DINE_IN');
  return (
    // The cart is empty before its sheet is out of sight.
    <AsItWas isKept={isSold}>
      <DiningModeCard mode={mode} diningMode={diningMode} hasTable={hasTable} />
      {mode.isChosen && diningMode === 'DELIVERY' ? <DeliveryNote onSave={onSave} /> : null}
      {eatsHere ? <CartTablePicker /> : null}
      {mayAssignCustomer ? <CustomerRow onPress={onOpenCustomer} /> : null}
      {customer && !mayAssignCustomer ? <AssignedCustomer name={customer} /> : null}
      <OrderNoteCard />
    </AsItWas>
  );
}
