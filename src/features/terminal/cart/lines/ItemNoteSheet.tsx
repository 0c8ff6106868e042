/*
 * Edits the note of one cart line as a draft: typing changes local state, and the cart gets it
 * when a button calls `save`, which also closes the sheet. Closing it any other way drops the
 * draft.
 */
import { useState } from 'react';
import { type DishWishes, wishesOf, wishesText } from '@/domain/orders/dishWishes';
import type { DraftItem } from '@/domain/orders/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { Button, FormSheet } from '@/ui';
import { ItemNoteField } from '../../ItemNoteField';

type ItemNoteSheetProps = { line: DraftItem; onClose: () => void };

export function ItemNoteSheet({ line, onClose }: ItemNoteSheetProps) {
  const updateItemWishes = useActiveOrderStore((cart) => cart.updateItemWishes);
  // Read once, when the sheet mounts; later changes of `line` don't reach the draft.
  const [wishes, setWishes] = useState(wishesOf(line));
  function save(changed: DishWishes) {
    updateItemWishes(line.localId, changed);
    onClose();
  }
  // Whether the note can be removed depends on `line` and not on the draft, so the button stays
  // while the field is being emptied.
  return (
    <FormSheet title={`Nota · ${line.name}`} onClose={onClose}>
      <ItemNoteField
        label="Nota"
        placeholder="Ej. sin cebolla, término medio…"
        autoFocus
        value={wishes.notes ?? ''}
        onChangeText={(notes) => setWishes({ notes })}
      />
      <Button title="Guardar nota" onPress={() => save(wishes)} />
      {wishesText(line) ? (
        <Button title="Quitar nota" variant="ghost" onPress={() => save(wishesOf())} />
      ) : null}
    </FormSheet>
  );
}
