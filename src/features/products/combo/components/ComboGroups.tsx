/*
 * Lists a combo's choice groups with their limits, or explains that its components are fixed when
 * there are none. The same onOpen serves both purposes: a row passes its group to edit, the button
 * passes nothing to add one.
 */
import ListChecks from 'lucide-react-native/icons/list-checks';
import { View } from 'react-native';
import type { BundleItemGroup } from '@/domain/catalog/products/types';
import { Button, FormSection, ListRow, Text } from '@/ui';

type ComboGroupsProps = {
  groups: readonly BundleItemGroup[];
  /** Without a group a new one is added. */
  onOpen: (group?: BundleItemGroup) => void;
};

/**
 * The button wraps onOpen in a function of its own, because passing it directly would hand over
 * the press event as if it were a group. Limits of 1 and 3 read "Elige 1–3".
 */
export const ComboGroups = ({ groups, onOpen }: ComboGroupsProps) => (
  <FormSection icon={ListChecks} title="Grupos de elección (elige N de M)">
    {groups.length === 0 ? (
      <Text variant="caption" tone="muted">
        Sin grupos: los componentes son fijos. Creá un grupo para que el cliente elija.
      </Text>
    ) : (
      <View>
        {groups.map((group) => (
          <ListRow
            key={group.id}
            title={group.name}
            subtitle={`Elige ${group.minSelect}–${group.maxSelect}`}
            onPress={() => onOpen(group)}
          />
        ))}
      </View>
    )}
    <Button title="Agregar grupo" variant="secondary" onPress={() => onOpen()} />
  </FormSection>
);
