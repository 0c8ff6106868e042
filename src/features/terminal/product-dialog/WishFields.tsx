import MessageSquareText from 'lucide-react-native/icons/message-square-text';
import type { DishWishes } from '@/domain/orders/dishWishes';
import { TextField } from '@/ui';
import { ITEM_NOTE_MAX_LENGTH } from '../itemNote';
import { ProductSection } from './ProductSection';

type WishFieldsProps = { wishes: DishWishes; onChange: (wishes: DishWishes) => void };

export function WishFields({ wishes, onChange }: WishFieldsProps) {
  return (
    <ProductSection title="Comentarios" icon={MessageSquareText}>
      <TextField
        label="Comentario (opcional)"
        placeholder="Ej. sin sal, sin hielo, bien cocido…"
        multiline
        numberOfLines={3}
        maxLength={ITEM_NOTE_MAX_LENGTH}
        value={wishes.notes ?? ''}
        onChangeText={(notes) => onChange({ notes })}
      />
    </ProductSection>
  );
}
