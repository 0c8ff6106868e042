import { useRecordForm } from '@/core/forms/useRecordForm';
import { addToast } from '@/core/notices/addToast';
import { useCreateCustomer } from '@/domain/guests/customers/customerQueries';
import type { Customer } from '@/domain/guests/customers/types';

const NOTHING = { email: '', firstName: '', phone: '' };

export function useNewCustomer(onReady: (customer: Customer) => void) {
  const { fields, change } = useRecordForm(NOTHING);
  const { mutate, isPending } = useCreateCustomer();
  const email = fields.email.trim();
  const canCreate = /.@.+\../.test(email);
  return {
    fields,
    change,
    canCreate,
    isPending,
    create() {
      if (!canCreate || isPending) return;
      const firstName = fields.firstName.trim();
      const phone = fields.phone.trim();
      mutate(
        { email, ...(firstName && { firstName }), ...(phone && { phone }) },
        {
          onSuccess({ customer, created }) {
            addToast({
              title: created ? 'Cliente creado y asignado' : 'Cliente asignado',
              color: 'success',
            });
            onReady(customer);
          },
        },
      );
    },
  };
}
