/*
 * Lets the price of a combo be typed and saved, and keeps the screen from being left with an
 * unsaved one. useComboPrice holds the typed text and the saving; useSaveBeforeLeaving uses the
 * same save when someone goes away.
 */
import Tag from 'lucide-react-native/icons/tag';
import { AllBranchesNote } from '@/domain/branches/AllBranchesNote';
import { Button, FormSection, MoneyTextField, Text } from '@/ui';
import { useHasUnread } from '@/ui/money/unreadNumbers';
import { useComboPrice } from '../useComboPrice';
import { useSaveBeforeLeaving } from '../useSaveBeforeLeaving';

export function ComboPriceSection({ productId }: { productId: string }) {
  const price = useComboPrice(productId);
  // Holds back the warning about selling at $0 while it is true, even if the price so far counts
  // as free.
  const isUnread = useHasUnread();
  // The result can be dropped here, since a failed save has already shown its toast and answers
  // false instead of throwing.
  const save = () => void price.save();
  // Gets price.save itself, not the wrapper above, because leaving depends on the answer.
  useSaveBeforeLeaving(price.dirty, price.save);
  return (
    <FormSection icon={Tag} title="Precio del combo">
      <MoneyTextField
        label="Precio"
        placeholder="0"
        value={price.price}
        onChangeText={price.onChange}
        onSubmitEditing={save}
      />
      <AllBranchesNote text="Vale en todas las sucursales sin precio propio." />
      {price.isFree && !isUnread ? (
        <Text variant="caption" tone="danger">
          Sin precio, el combo se vende a $0.
        </Text>
      ) : null}
      {price.dirty ? (
        <Button
          title="Guardar precio"
          variant="secondary"
          sendsTyped
          loading={price.isPending}
          onPress={save}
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
