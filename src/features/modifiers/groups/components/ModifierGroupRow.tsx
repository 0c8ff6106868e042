/*
 * Draws one group as a pressable card with its name, its description if it has one, and a line
 * summing up its options. The row fetches nothing itself; it hands the group's id to the summary,
 * which runs its own query per card. An inactive group stays pressable, so it can still be opened.
 */
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Layers from 'lucide-react-native/icons/layers';
import { StyleSheet, View } from 'react-native';
import type { ModifierGroup } from '@/domain/catalog/modifiers/types';
import { IconTile, PressableScale, Text } from '@/ui';
import { colors, radius, space } from '@/ui/tokens';
import { ModifierOptionsSummary } from '../ModifierOptionsSummary';

type ModifierGroupRowProps = {
  group: ModifierGroup;
  /** "#RRGGBB" */
  tone: string;
  onPress: () => void;
};

/**
 * The inactive state is also put into the label, since the faded card alone tells a screen reader
 * nothing.
 */
export const ModifierGroupRow = ({
  group: { id, name, description, isActive },
  tone,
  onPress,
}: ModifierGroupRowProps) => (
  <PressableScale
    role="button"
    aria-label={isActive ? name : `${name}, inactivo`}
    accessibilityHint="Ver, agregar y editar las opciones de este grupo"
    onPress={onPress}
    style={[styles.card, !isActive && styles.inactive]}
  >
    <View style={styles.heading}>
      <IconTile icon={Layers} tint={tone} size={40} />
      <View style={styles.texts}>
        <Text variant="subtitle">{name}</Text>
        {isActive ? null : (
          <Text variant="caption" tone="muted">
            Grupo desactivado
          </Text>
        )}
      </View>
      <ChevronRight size={18} color={colors.textFaint} />
    </View>
    {description ? (
      <Text variant="caption" tone="muted" numberOfLines={2}>
        {description}
      </Text>
    ) : null}
    <ModifierOptionsSummary groupId={id} />
  </PressableScale>
);

/**
 * `minWidth: 0` lets the text column shrink, so a long name doesn't push the chevron out.
 */
const styles = StyleSheet.create({
  card: {
    gap: space.sm,
    padding: space.lg,
    borderRadius: radius.lg,
    backgroundColor: colors.surface,
  },
  inactive: { opacity: 0.6 },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  texts: { flex: 1, minWidth: 0 },
});
