import Layers from 'lucide-react-native/icons/layers';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ModifierGroup } from '@/domain/catalog/modifiers/types';
import { useAppColor } from '@/ui';
import { PickerField } from '@/ui/select/PickerField';
import { radius, withAlpha } from '@/ui/tokens';
import { ModifierGroupPicker } from './ModifierGroupPicker';

type ModifierGroupFieldProps = {
  value: string | null;
  groups: readonly ModifierGroup[];
  onChange: (id: string) => void;
};

export function ModifierGroupField({ value, groups, onChange }: ModifierGroupFieldProps) {
  const color = useAppColor();
  const [isOpen, setOpen] = useState(false);
  const chosen = groups.find(({ id }) => id === value);
  return (
    <>
      <PickerField
        label="Grupo*"
        name="Grupo de modificadores"
        text={chosen?.name ?? 'Elegí un grupo'}
        isEmpty={!chosen}
        tile={
          <View style={[styles.tile, { backgroundColor: withAlpha(color, 0.16) }]}>
            <Layers size={16} color={color} />
          </View>
        }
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

const styles = StyleSheet.create({
  tile: {
    width: 30,
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.sm,
  },
});
