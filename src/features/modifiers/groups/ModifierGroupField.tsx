import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Layers from 'lucide-react-native/icons/layers';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useIsReadOnly } from '@/core/permissions/accessLevels';
import type { ModifierGroup } from '@/domain/modifiers/types';
import { Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius, space, withAlpha } from '@/ui/tokens';
import { ModifierGroupPicker } from './ModifierGroupPicker';

type ModifierGroupFieldProps = {
  value: string | null;
  groups: readonly ModifierGroup[];
  onChange: (id: string) => void;
};

export function ModifierGroupField({ value, groups, onChange }: ModifierGroupFieldProps) {
  const color = useAppColor();
  const isReadOnly = useIsReadOnly();
  const [isOpen, setOpen] = useState(false);
  const chosen = groups.find(({ id }) => id === value);
  const text = chosen?.name ?? 'Elegí un grupo';
  return (
    <View style={styles.group}>
      <Text variant="label" tone="muted" style={styles.label}>
        Grupo*
      </Text>
      <Pressable
        role="button"
        aria-label={`Grupo de modificadores: ${text}`}
        aria-disabled={isReadOnly}
        disabled={isReadOnly}
        onPress={() => setOpen(true)}
        style={({ pressed }) => [
          styles.field,
          pressed && styles.pressed,
          isReadOnly && styles.disabled,
        ]}
      >
        <View style={[styles.tile, { backgroundColor: withAlpha(color, 0.16) }]}>
          <Layers size={16} color={color} />
        </View>
        <Text tone={chosen ? 'default' : 'faint'} style={styles.name}>
          {text}
        </Text>
        <ChevronRight size={18} color={colors.textFaint} />
      </Pressable>
      <ModifierGroupPicker
        visible={isOpen}
        onClose={() => setOpen(false)}
        groups={groups}
        activeId={value}
        onSelect={onChange}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: space.xs },
  label: { marginLeft: 2 },
  field: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 52,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
    borderRadius: radius.md,
    backgroundColor: colors.field,
  },
  pressed: { backgroundColor: colors.fieldFocus },
  disabled: { opacity: 0.5 },
  tile: {
    width: 30,
    height: 30,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.sm,
  },
  name: { flex: 1 },
});
