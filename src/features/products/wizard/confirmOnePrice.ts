/*
 * Asks for confirmation before a product with several variants is sold at one price, and spells
 * out the consequences. The message is built from the price, the variants that go and the effect
 * on branches with entries of their own; parts that don't apply are false and are filtered out
 * before joining. Nothing is changed here: the dialog's result goes back to the caller.
 */
import { formatCLP } from '@/core/money/money';
import { inOneBreath } from '@/core/text/inOneBreath';
import type { ProductVariant } from '@/domain/catalog/products/types';
import type { ServerAmount } from '@/domain/orders/types';
import { showDialog } from '@/ui';
import type { BranchEntry } from './useBranchEntries';

type Given = {
  /** Variants that nobody will be offered any more. */
  hidden: readonly ProductVariant[];
  entries: readonly BranchEntry[];
  /**
   * Chooses the wording only: true announces that the branch entries end, false that they stay as
   * they are.
   */
  mayEndEntries: boolean;
};

/** The first of several variants becomes the product's only price, in all branches. */
export const confirmOnePrice = (
  price: ServerAmount | undefined,
  { hidden, entries, mayEndEntries }: Given,
) =>
  showDialog({
    title: '¿Vender con un solo precio?',
    message: [
      `El producto se venderá a ${formatCLP(price)}.`,
      hidden.length > 0 && `Ya no se ofrecerán: ${hidden.map(({ name }) => name).join(', ')}.`,
      ...(mayEndEntries ? endOf(entries) : [stayOf(entries)]),
    ]
      .filter(Boolean)
      .join(' '),
    confirmLabel: 'Usar un solo precio',
    cancelLabel: 'Volver',
    isDestructive: true,
  });

const namesOf = (entries: readonly BranchEntry[]) =>
  inOneBreath(entries.map(({ branchName }) => branchName));

/**
 * Availability alone sorts the entries, so an unavailable branch counts as unsold even if it has a
 * price. An empty group gives false, which the caller filters out.
 */
function endOf(entries: readonly BranchEntry[]) {
  const priced = entries.filter(({ isAvailable }) => isAvailable);
  const unsold = entries.filter(({ isAvailable }) => !isAvailable);
  return [
    priced.length > 0 && `Termina el precio propio de ${namesOf(priced)}.`,
    unsold.length > 0 && `Se vuelve a vender en ${namesOf(unsold)}.`,
  ];
}

function stayOf(entries: readonly BranchEntry[]) {
  const kept = entries.map(({ branchName, price, isAvailable }) =>
    isAvailable ? `${branchName} a ${formatCLP(price)}` : `${branchName} sin venderlo`,
  );
  return (
    kept.length > 0 &&
    `No podés cambiar precios por sucursal, y quedan como están: ${kept.join(', ')}. Pedile antes a un encargado que los quite.`
  );
}
