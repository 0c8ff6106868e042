/*
 * Shows a field for a comment of several lines in a titled section. The text is held by the
 * caller, which hears of each change, and the field accepts no more than ITEM_NOTE_MAX_LENGTH
 * characters.
 */
import MessageSquareText from 'lucide-react-native/icons/message-square-text';
import { TextField } from '@/ui';
import { ITEM_NOTE_MAX_LENGTH } from '../itemNote';
import { ProductSection } from './ProductSection';

type ProductNotesFieldProps = { value: string; onChange: (text: string) => void };

export function ProductNotesField({ value, onChange }: ProductNotesFieldProps) {
  return (
    <ProductSection title="Comentarios" icon={MessageSquareText}>
      <TextField
        label="Comentario (opcional)"
        placeholder="Ej. sin sal, sin hielo, bien cocido…"
        multiline
        numberOfLines={3}
        maxLength={ITEM_NOTE_MAX_LENGTH}
        value={value}
        onChangeText={onChange}
      />
    </ProductSection>
  );
}
