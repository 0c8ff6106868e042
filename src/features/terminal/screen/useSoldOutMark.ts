/*
 * Flips the availability of a product at the branch, then tells the cashier what came of it,
 * judging by the product that the service returns.
 */
import { showErrorToast } from '@/core/errors/errorToast';
import { hapticSuccess } from '@/core/haptics/haptics';
import { addToast } from '@/core/notices/addToast';
import { useToggleProductAvailability } from '@/domain/catalog/products/productQueries';
import type { Product } from '@/domain/catalog/products/types';

/** Marks a product as sold out at this branch, or takes the mark back. */
export function useSoldOutMark() {
  const { mutateAsync: setAvailable } = useToggleProductAvailability();
  return async ({ id, name, isAvailableAtBranch }: Product) => {
    // Only an explicit false counts as sold out. With true or undefined the tap marks the product
    // instead.
    const available = isAvailableAtBranch === false;
    let marked: Product;
    try {
      marked = await setAvailable({ id, available });
    } catch (error) {
      return showErrorToast(error);
    }
    // The mark was only one of two reasons.
    if (available && marked.isAvailableAtBranch === false) {
      return addToast({
        title: `Esta sucursal no vende ${name}`,
        description: 'Vuelve a la venta cuando lo activen acá en Productos.',
        color: 'warning',
      });
    }
    // Offered only after marking, so it can ask for true outright. It reports its own failure,
    // since the button doesn't wait for it.
    const undo = () => setAvailable({ id, available: true }).then(hapticSuccess, showErrorToast);
    addToast({
      title: `${available ? 'Reactivado' : 'Agotado acá'}: ${name}`,
      color: 'success',
      action: available ? undefined : { label: 'Deshacer', onPress: () => void undo() },
    });
  };
}
