/*
 * Form field that shows the chosen modifier group and opens a picker to change it. The choice
 * belongs to the parent, and only the open state is kept here.
 */
import Layers from 'lucide-react-native/icons/layers';
import { useState } from 'react';
import type { ModifierGroup } from '@/domain/catalog/modifiers/types';
import { IconTile, useAppColor } from '@/ui';
import { PickerField } from '@/ui/select/PickerField';
import { ModifierGroupPicker } from './ModifierGroupPicker';

type ModifierGroupFieldProps = {
  value: string | null;
  groups: readonly ModifierGroup[];
  onChange: (id: string) => void;
};

export function ModifierGroupField({ value, groups, onChange }: ModifierGroupFieldProps) {
  const color = useAppColor();
  const [isOpen, setOpen] = useState(false);
  // Null, or an id that isn't in `groups`, finds nothing, and the field then looks empty with its
  // prompt. This can also happen with a valid id while the parent's list is still empty.
  const chosen = groups.find(({ id }) => id === value);
  return (
    <>
      <PickerField
        label="Grupo*"
        name="Grupo de modificadores"
        text={chosen?.name ?? 'Elegí un grupo'}
        isEmpty={!chosen}
        tile={<IconTile icon={Layers} tint={color} size={30} />}
        onPress={() => setOpen(true)}
      />
      <ModifierGroupPicker
        visible={isOpen}
        onClose={() => setOpen(false)}
        groups={groups}
        activeId={value}
        onSelect={onChange}
      />
    </>
  );
}
