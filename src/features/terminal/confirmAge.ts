/*
 * Asks the cashier to confirm the customer's age, and returns what showDialog gives.
 */
import { showDialog } from '@/ui';

export const confirmAge = (years: number) =>
  showDialog({
    title: `¿El cliente es mayor de ${years} años?`,
    message: 'Verificá la edad con un documento antes de vender alcohol o tabaco.',
    cancelLabel: 'Cancelar',
    confirmLabel: 'Sí, verificado',
  });
