import { formatCLP } from '@/core/money/money';
import { useCan } from '@/core/permissions/grants';
import { confirmDestructive } from '@/ui';
import { useActiveOrderStore } from '../cart/activeOrderStore';

/**
 * What leads to the cart's discount. Who may give none can still take one out that was there before: with it
 * they could neither save nor charge the cart. Null where there is nothing to do.
 */
export function useDiscountButton(edit: () => void) {
  const mayDiscount = useCan('POS_APPLY_DISCOUNT');
  const hasDiscount = useActiveOrderStore((cart) => cart.discount !== null);
  if (mayDiscount) {
    const accessibilityLabel = hasDiscount ? 'Descuento aplicado. Editar' : 'Descuento';
    return { label: 'Descuento', accessibilityLabel, onPress: edit };
  }
  const label = 'Quitar descuento';
  return hasDiscount ? { label, accessibilityLabel: label, onPress: askToRemove } : null;
}

function askToRemove() {
  const { discountAmount, setDiscount } = useActiveOrderStore.getState();
  confirmDestructive({
    title: `¿Quitar el descuento de ${formatCLP(discountAmount())}?`,
    message: 'Solo lo puede volver a poner quien da descuentos.',
    confirmLabel: 'Quitar',
    onConfirm: () => setDiscount(null),
  });
}
