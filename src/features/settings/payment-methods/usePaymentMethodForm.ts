/*
 * Sets up the record sheet for a payment method: starting values, the check before sending and the
 * failure texts. A new method starts active but without a type, so somebody has to choose one.
 */
import { FieldProblem } from '@/core/forms/FieldProblem';
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { paymentMethodWrites } from '@/domain/sales/payments/methods/paymentMethodQueries';
import type { PosPaymentMethod } from '@/domain/sales/payments/types';

export const usePaymentMethodForm = (method: PosPaymentMethod | undefined, onClose: () => void) =>
  useRecordSheet({
    record: method,
    writes: paymentMethodWrites,
    fields: {
      name: method?.name ?? '',
      type: method?.type ?? null,
      isActive: method?.isActive ?? true,
    },
    // Returns either the values to send or what is wrong. The name is checked first, and "
    // Efectivo " is sent as "Efectivo".
    read({ name, type, isActive }) {
      if (!name.trim()) return new FieldProblem('Nombre', 'El nombre es obligatorio.');
      return type ? { name: name.trim(), type, isActive } : 'Elegí el tipo.';
    },
    onClose,
    texts: {
      notCreated: 'No se pudo crear el método.',
      notChanged: 'No se pudieron guardar los cambios.',
      notDeleted: 'No se pudo eliminar el método.',
    },
  });
