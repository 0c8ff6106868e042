/*
 * Lists what a combo contains, one row per component with its quantity, group and state. The data
 * comes ready from useComboPage through combo; this component joins items to groups by id and
 * reports presses through onAdd and onOpen.
 */
import Package from 'lucide-react-native/icons/package';
import { View } from 'react-native';
import type { BundleItem } from '@/domain/catalog/products/types';
import { Badge, Button, FormSection, ListRow, StateView } from '@/ui';
import { colors } from '@/ui/tokens';
import { componentName } from '../componentName';
import type { ComboPageState } from '../useComboPage';

type ComboComponentsProps = {
  combo: ComboPageState;
  onAdd: () => void;
  onOpen: (item: BundleItem) => void;
};

export function ComboComponents({ combo, onAdd, onOpen }: ComboComponentsProps) {
  // A quantity of 2 in a group called Bebida gives "Cantidad: 2 · Bebida". If the item has no
  // group, or its group isn't in the list, the second half is dropped.
  const details = ({ quantity, groupId }: BundleItem) => {
    const group = combo.groups.find(({ id }) => id === groupId);
    return `Cantidad: ${quantity}${group ? ` · ${group.name}` : ''}`;
  };
  // Deletion is tested first, so an optional component whose product is deleted shows only that it
  // is deleted.
  function badgeOf(item: BundleItem) {
    if (combo.isDeleted(item)) return <Badge label="Eliminado" color={colors.danger} />;
    return item.optional ? <Badge label="Opcional" /> : null;
  }
  // The list of items is also empty while it is being read or could not be, so loading and error
  // are passed along with empty.
  return (
    <FormSection icon={Package} title="Componentes">
      <StateView
        loading={combo.isLoading}
        skeletonRows={3}
        error={combo.isError}
        onRetry={combo.readItems}
        empty={combo.items.length === 0}
        emptyLabel="Este combo todavía no tiene componentes."
        emptyIcon={Package}
        emptyAction={<Button title="Agregar componente" fullWidth={false} onPress={onAdd} />}
      >
        <View>
          {combo.items.map((item) => (
            <ListRow
              key={item.id}
              title={componentName(item)}
              subtitle={details(item)}
              trailing={badgeOf(item)}
              onPress={() => onOpen(item)}
            />
          ))}
        </View>
      </StateView>
    </FormSection>
  );
}
