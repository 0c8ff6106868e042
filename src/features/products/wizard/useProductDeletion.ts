import { useQueryClient } from '@tanstack/react-query';
import { router, useNavigation } from 'expo-router';
import { useState } from 'react';
import { withinLimit } from '@/core/api/timeLimit';
import { fewOf } from '@/core/text/fewOf';
import { combosWith } from '@/domain/catalog/products/combosWith';
import { useDeleteProduct } from '@/domain/catalog/products/productQueries';
import { showDialog } from '@/ui';

/** People have pressed a button, and wait for the question. */
const PATIENCE_MS = 4_000;

/** Deletes a product once somebody has read what goes with it, and shows the list without it. */
export function useProductDeletion(id: string, name: string) {
  const navigation = useNavigation();
  const client = useQueryClient();
  const deleting = useDeleteProduct(name);
  const [isLooking, setLooking] = useState(false);

  async function findCombos() {
    setLooking(true);
    const limit = { milliseconds: PATIENCE_MS };
    const combos = await withinLimit(combosWith(client, id), limit).catch(() => null);
    setLooking(false);
    return combos;
  }

  async function remove() {
    const message = `Se retira de la venta con sus variantes, stock y configuración. Las ventas anteriores se conservan.${noteOf(await findCombos())}`;
    const question = { title: 'Eliminar producto', message, confirmLabel: 'Eliminar' };
    if (!(await showDialog({ ...question, cancelLabel: 'Volver', isDestructive: true }))) return;
    await deleting.mutateAsync(id);
    // Not by replacing this screen: the deleted product lies below it.
    if (navigation.isFocused()) router.dismissTo('/catalog');
  }

  return { remove, isDeleting: isLooking || deleting.isPending };
}

function noteOf(combos: readonly string[] | null) {
  if (combos === null) return ' No pudimos ver si es parte de algún combo.';
  return combos.length > 0 ? ` Combos que se siguen vendiendo sin él: ${fewOf(combos)}.` : '';
}
