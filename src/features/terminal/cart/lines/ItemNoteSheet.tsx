import { useState } from 'react';
import type { DraftItem } from '@/domain/orders/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { Button, FormSheet, TextField } from '@/ui';
import { ITEM_NOTE_MAX_LENGTH } from '../../itemNote';

type ItemNoteSheetProps = { line: DraftItem; onClose: () => void };

export function ItemNoteSheet({ line, onClose }: ItemNoteSheetProps) {
  const updateItemNotes = useActiveOrderStore((cart) => cart.updateItemNotes);
  const [text, setText] = useState(line.notes?.slice(0, ITEM_NOTE_MAX_LENGTH) ?? '');
  function save(note: string | null) {
    updateItemNotes(line.localId, note);
    onClose();
  }
  return (
    <FormSheet title={`Nota · ${line.name}`} onClose={onClose}>
      <TextField
        accessibilityLabel="Nota"
        placeholder="Ej. sin cebolla, término medio…"
        multiline
        autoFocus
        maxLength={ITEM_NOTE_MAX_LENGTH}
        value={text}
        onChangeText={setText}
      />
      <Button title="Guardar nota" onPress={() => save(text)} />
      {line.notes ? (
        <Button title="Quitar nota" variant="ghost" onPress={() => save(null)} />
      ) : null}
    </FormSheet>
  );
}
