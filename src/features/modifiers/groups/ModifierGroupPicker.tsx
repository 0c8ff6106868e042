/*
 * Offers the modifier groups in a searchable sheet, reports the id of the one pressed and closes.
 */
import Layers from 'lucide-react-native/icons/layers';
import type { ModifierGroup } from '@/domain/catalog/modifiers/types';
import { IconTile, useAppColor } from '@/ui';
import { PickerRow } from '@/ui/select/PickerRow';
import { PickerSheet } from '@/ui/select/PickerSheet';
import { ModifierOptionsSummary } from './ModifierOptionsSummary';

type ModifierGroupPickerProps = {
  visible: boolean;
  onClose: () => void;
  groups: readonly ModifierGroup[];
  activeId: string | null;
  onSelect: (id: string) => void;
};

export function ModifierGroupPicker({
  visible,
  onClose,
  groups,
  activeId,
  onSelect,
}: ModifierGroupPickerProps) {
  const color = useAppColor();
  // Builds a row for each group that passes the search. The subtitle looks up its options by group
  // id, so the groups passed in needn't contain them.
  const rowOf = ({ id, name }: ModifierGroup) => (
    <PickerRow
      key={id}
      leading={<IconTile icon={Layers} tint={color} />}
      title={name}
      subtitle={<ModifierOptionsSummary groupId={id} />}
      tint={color}
      isSelected={id === activeId}
      hasTick
      onPress={() => {
        // The choice is reported before closing. Pressing the row already selected reports its id
        // again.
        onSelect(id);
        onClose();
      }}
    />
  );
  // The search ignores case and matches inside the name, so "sal" finds "Salsas". An empty query
  // matches each group and gives the full list, in the order received.
  return (
    <PickerSheet
      visible={visible}
      onClose={onClose}
      title="Grupo de modificadores"
      searchLabel="Buscar grupo"
      noneLabel="Sin grupos"
      color={color}
      rowsFor={(query) =>
        groups.filter(({ name }) => name.toLowerCase().includes(query.toLowerCase())).map(rowOf)
      }
    />
  );
}
