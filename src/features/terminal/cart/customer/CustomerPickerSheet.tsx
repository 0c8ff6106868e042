/*
 * Puts a customer on the sale in the cart, or takes them off, in a sheet that swaps between a
 * search and a form for a new customer. Both ways end in the same assign step, which writes to the
 * order store and then closes the sheet.
 */
import { useState } from 'react';
import { customerDisplayName } from '@/domain/guests/customers/customerDisplayName';
import type { Customer } from '@/domain/guests/customers/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { FormSheet } from '@/ui';
import { CustomerSearch } from './CustomerSearch';
import { NewCustomerForm } from './NewCustomerForm';
import { useNewCustomer } from './useNewCustomer';

/** Whom the sale is for. */
export function CustomerPickerSheet({ onClose }: { onClose: () => void }) {
  const setCustomer = useActiveOrderStore((cart) => cart.setCustomer);
  // Held here and not in the search, so that the text survives a visit to the form and back.
  const [search, setSearch] = useState('');
  const [isCreating, setCreating] = useState(false);
  function assign(customer: Customer | null) {
    // For null both arguments come out null, so id and label are cleared together.
    setCustomer(customer?.id ?? null, customer && customerDisplayName(customer));
    onClose();
  }
  const newCustomer = useNewCustomer(assign);
  return (
    <FormSheet
      fullScreen
      title="Cliente de la venta"
      scrollResetKey={String(isCreating)}
      onClose={onClose}
    >
      {isCreating ? (
        <NewCustomerForm form={newCustomer} onBack={() => setCreating(false)} />
      ) : (
        <CustomerSearch
          search={search}
          onSearch={setSearch}
          onPick={assign}
          onCreate={() => setCreating(true)}
        />
      )}
    </FormSheet>
  );
}
