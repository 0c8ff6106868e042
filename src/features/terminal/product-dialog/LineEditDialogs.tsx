/*
 * Reopens a line of the cart for changing, in one of three dialogs picked by the kind in the
 * flow's target. The flow owns the state: a null target draws nothing, and the dialogs answer
 * through its save functions or close. Weight and open price answer with a number and the wishes,
 * while the configuration dialog gets the seed and has no save function to call.
 */
import type { Product } from '@/domain/catalog/products/types';
import type { DishWishes } from '@/domain/orders/dishWishes';
import type { DraftItem } from '@/domain/orders/types';
import type { LineEditSeed } from '../types';
import { ModifierDialog } from './ModifierDialog';
import { OpenPriceDialog } from './OpenPriceDialog';
import { WeightDialog } from './WeightDialog';

export type LineEditFlow = {
  /** The line that is being changed, and the dialog that its product asks for. */
  target: {
    item: DraftItem;
    product: Product;
    kind: 'weight' | 'open' | 'config';
    editing: LineEditSeed;
  } | null;
  saveWeight: (quantity: number, wishes: DishWishes) => void;
  saveOpen: (amount: number, wishes: DishWishes) => void;
  close: () => void;
};

/** The dialog that a line of the cart was added with, filled with what the line holds. */
export function LineEditDialogs({ flow }: { flow: LineEditFlow }) {
  if (!flow.target) return null;
  const { item, product, kind, editing } = flow.target;
  const dialog = { product, initialWishes: item, editing: true, onClose: flow.close };
  switch (kind) {
    case 'weight':
      // The dialogs read their initial values into state on the first render alone. The key mounts
      // a fresh one for another line, which would otherwise show the text of the line before.
      return (
        <WeightDialog
          key={item.localId}
          {...dialog}
          initialQuantity={item.measureQuantity}
          onConfirm={flow.saveWeight}
        />
      );
    case 'open':
      return (
        <OpenPriceDialog
          key={item.localId}
          {...dialog}
          initialAmount={Number(item.unitPrice)}
          onConfirm={flow.saveOpen}
        />
      );
    case 'config':
      return (
        <ModifierDialog
          key={item.localId}
          product={product}
          editing={editing}
          onClose={flow.close}
        />
      );
  }
}
