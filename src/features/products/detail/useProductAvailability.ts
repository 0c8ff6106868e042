/*
 * Holds the form for a product's sales channel and activity, and saves it. Edits stay in the form
 * until save sends them; discard puts the form back.
 */
import { useRecordForm } from '@/core/forms/useRecordForm';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { useUpdateProduct } from '@/domain/catalog/products/productQueries';
import type { Product } from '@/domain/catalog/products/types';

type Availability = Pick<Product, 'salesChannel' | 'isActive'>;

export function useProductAvailability({ id, salesChannel, isActive }: Product) {
  const form = useRecordForm<Availability>({ salesChannel, isActive });
  const { mutateAsync: update } = useUpdateProduct();
  const { failure, refuse, send, isRunning } = useSheetWrites();

  return {
    ...form.fields,
    isChanged: form.isChanged,
    isPending: isRunning,
    failure,
    // Only the changed fields are sent, not the whole record. The promise is dropped, so a caller
    // learns the outcome from isPending and failure, not by awaiting.
    save: () =>
      void send(() => update({ id, input: form.changes }), {
        goOn: () => form.reset(),
        doneText: 'Disponibilidad actualizada',
        failedText: 'El cambio no se guardó',
        unknownReason: 'No se pudieron guardar los cambios. Intentá otra vez.',
      }),
    change(fields: Partial<Availability>) {
      form.change(fields);
      refuse(null);
    },
    discard() {
      form.reset();
      refuse(null);
    },
  };
}
