/*
 * Edits the comment among the wishes, which are held by the dialog.
 */
import MessageSquareText from 'lucide-react-native/icons/message-square-text';
import type { DishWishes } from '@/domain/orders/dishWishes';
import { ItemNoteField } from '../ItemNoteField';
import { ProductSection } from './ProductSection';

type WishFieldsProps = { wishes: DishWishes; onChange: (wishes: DishWishes) => void };

/**
 * Each change answers a new object with the notes alone, not a merge with the old wishes. Missing
 * notes are shown as empty text, which keeps the field controlled.
 */
export function WishFields({ wishes, onChange }: WishFieldsProps) {
  return (
    <ProductSection title="Comentarios" icon={MessageSquareText}>
      <ItemNoteField
        label="Comentario (opcional)"
        placeholder="Ej. sin sal, sin hielo, bien cocido…"
        numberOfLines={3}
        value={wishes.notes ?? ''}
        onChangeText={(notes) => onChange({ notes })}
      />
    </ProductSection>
  );
}
