import Tag from 'lucide-react-native/icons/tag';
import { Button, FormSection, MoneyTextField, Text } from '@/ui';
import { useComboPrice } from '../useComboPrice';

export function ComboPriceSection({ productId }: { productId: string }) {
  const price = useComboPrice(productId);
  return (
    <FormSection icon={Tag} title="Precio del combo">
      <MoneyTextField
        label="Precio"
        placeholder="0"
        value={price.price}
        onChangeText={price.onChange}
        onSubmitEditing={price.save}
      />
      {price.dirty ? (
        <Button
          title="Guardar precio"
          variant="secondary"
          loading={price.isPending}
          onPress={price.save}
        />
      ) : null}
      {price.saved ? (
        <Text variant="caption" tone="muted" aria-live="polite">
          Precio guardado ✓
        </Text>
      ) : null}
    </FormSection>
  );
}
