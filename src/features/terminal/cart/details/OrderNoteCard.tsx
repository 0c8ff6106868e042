/*
 * Edits the note of the whole order straight in the active order store: the field shows what
 * `typedNote` picks from the cart, and what is typed goes to `updateNotes`. There is no draft and
 * no save step.
 */
import { ORDER_NOTE_MAX_LENGTH } from '@/domain/orders/dishWishes';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { typedNote } from '@/domain/sales/cart/typedNote';
import { Text, TextField } from '@/ui';
import { NoteLength } from '../../NoteLength';
import { DetailsCard } from './DetailsCard';

const TITLE = 'Nota para cocina y equipo';

export function OrderNoteCard() {
  // The field is controlled and needs a string, so a missing note becomes an empty one.
  const note = useActiveOrderStore(typedNote) ?? '';
  const updateNotes = useActiveOrderStore((cart) => cart.updateNotes);
  return (
    <DetailsCard title={TITLE} aside={<NoteLength note={note} longest={ORDER_NOTE_MAX_LENGTH} />}>
      <Text variant="caption" tone="muted">
        Instrucciones generales para toda la orden · opcional
      </Text>
      <TextField
        accessibilityLabel={TITLE}
        placeholder="Ej. alergia al maní, entregar junto, llamar al llegar…"
        multiline
        numberOfLines={3}
        maxLength={ORDER_NOTE_MAX_LENGTH}
        value={note}
        onChangeText={updateNotes}
      />
    </DetailsCard>
  );
}
