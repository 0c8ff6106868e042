/*
 * Shows at most one dialog, for the product pending in the flow, and hands its outcome back to
 * that flow.
 */
import { ModifierDialog } from '../product-dialog/ModifierDialog';
import { OpenPriceDialog } from '../product-dialog/OpenPriceDialog';
import { WeightDialog } from '../product-dialog/WeightDialog';
import type { ProductAddFlow } from './useProductAddFlow';

/** The dialog that the chosen product asks for. */
export function ProductAddDialogs({ flow }: { flow: ProductAddFlow }) {
  if (!flow.pending) return null;
  const { product, kind } = flow.pending;
  const dialog = { product, onClose: flow.close };
  // Each dialog has the product's id as its key: another product mounts a new one, and nothing
  // entered for the last is left.
  switch (kind) {
    case 'weight':
      return <WeightDialog key={product.id} {...dialog} onConfirm={flow.addWeight} />;
    case 'open':
      return <OpenPriceDialog key={product.id} {...dialog} onConfirm={flow.addOpen} />;
    case 'config':
      return <ModifierDialog key={product.id} {...dialog} putInCart={flow.putInCart} />;
  }
}
