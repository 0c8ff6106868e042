import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { Callout, PosBottomSheet, Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space } from '@/ui/tokens';
import type { OrderActionGroup } from './buildOrderActions';
import type { OrderActionSpec, OrderActionSpecs } from './useOrderActionSpecs';

type OrderActionMenuProps = {
  visible: boolean;
  groups: readonly OrderActionGroup[];
  specs: OrderActionSpecs;
  /** Why no products can be added. */
  note?: string;
  onClose: () => void;
};

export function OrderActionMenu({ visible, groups, specs, note, onClose }: OrderActionMenuProps) {
  return (
    <PosBottomSheet visible={visible} title="Acciones de la orden" onClose={onClose}>
      {note ? <Callout title="Agregar productos" description={note} /> : null}
      {groups.map(({ id, label, actions }) => (
        <View key={id}>
          <Text variant="label" tone="muted" role="heading">
            {label}
          </Text>
          {actions.map((action) => (
            <ActionRow key={action} spec={specs[action]} onChosen={onClose} />
          ))}
        </View>
      ))}
    </PosBottomSheet>
  );
}

function ActionRow({ spec, onChosen }: { spec: OrderActionSpec; onChosen: () => void }) {
  const { label, icon: Glyph, busy = false, tone, onPress } = spec;
  const appColor = useAppColor();
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={busy}
      aria-disabled={busy}
      disabled={busy}
      onPress={() => {
        onChosen();
        onPress();
      }}
      style={({ pressed }) => [styles.row, (busy || pressed) && styles.faded]}
    >
      <Glyph size={20} color={tone ? colors[tone] : appColor} />
      <Text style={[styles.label, tone && { color: colors[tone] }]}>{label}</Text>
      {busy ? <ActivityIndicator color={colors.textMuted} /> : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    borderRadius: radius.sm,
  },
  faded: { opacity: 0.5 },
  label: { flex: 1, fontWeight: font.weight.medium },
});
