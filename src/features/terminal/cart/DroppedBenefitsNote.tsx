/*
 * Warns that a coupon, a points redemption or both are no longer in the sale, as the checkout
 * store lists them.
 */
import { useStore } from 'zustand';
import { checkoutStore } from '@/domain/sales/checkout/on-screen/checkoutStore';
import { Callout } from '@/ui';

const TITLES = {
  coupon: 'El cupón no quedó en esta venta',
  points: 'El canje de puntos no quedó en esta venta',
  both: 'El cupón y el canje de puntos no quedaron en esta venta',
};

/** The customer may have heard a total that the cart no longer has. */
export function DroppedBenefitsNote() {
  // One entry picks its own title, two or more pick the one for both, and an empty list draws
  // nothing.
  const [first, ...others] = useStore(checkoutStore, ({ dropped }) => dropped);
  if (!first) return null;
  return (
    <Callout
      variant="warning"
      title={TITLES[others.length > 0 ? 'both' : first]}
      description="No está descontado de este total. Para usarlo, ponelo de nuevo al cobrar."
    />
  );
}
