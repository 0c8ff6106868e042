import Check from 'lucide-react-native/icons/check';
import UserRound from 'lucide-react-native/icons/user-round';
import { StyleSheet, View } from 'react-native';
import { Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { tableName } from './joinedTables';
import { TABLE_STATUS, tableAccessibilityLabel, tableStatusText } from './tableStatus';
import type { DiningTable } from './types';

type TableChipProps = {
  table: DiningTable;
  selected: boolean;
  /** Who has reserved it for later: said in place of its status, unless guests are still there. */
  reservedFor?: string;
  onPress: () => void;
};

export function TableChip({ table, selected, reservedFor, onPress }: TableChipProps) {
  const appColor = useAppColor();
  const { seats } = table;
  const isFree = table.status === 'AVAILABLE' || table.status === 'RESERVED';
  const reservation = isFree ? reservedFor : undefined;
  const { color } = TABLE_STATUS[reservation ? 'RESERVED' : table.status];
  const name = tableAccessibilityLabel(table);
  return (
    <Pressable
      role="radio"
      aria-label={reservation ? `${name}, ${reservation}` : name}
      accessibilityHint={selected ? 'Tocá para quitar la mesa' : undefined}
      aria-checked={selected}
      aria-selected={selected}
      onPress={onPress}
      style={({ pressed }) => [
        styles.chip,
        selected && { borderColor: appColor, backgroundColor: withAlpha(appColor, 0.14) },
        pressed && styles.pressed,
      ]}
    >
      <View style={[styles.dot, { backgroundColor: color }]} />
      <View style={styles.texts}>
        <View style={styles.heading}>
          <Text numberOfLines={1} style={[styles.code, selected && { color: appColor }]}>
            {tableName(table)}
          </Text>
          {/* There is room for it beside the code: a chip that grew would push the others away. */}
          {selected ? <Check size={16} color={appColor} /> : null}
        </View>
        <View style={styles.details}>
          <Text variant="caption" style={[styles.detail, { color }]}>
            {reservation ?? tableStatusText(table)}
          </Text>
          {seats > 0 ? (
            <>
              <UserRound size={11} color={colors.textFaint} />
              <Text variant="caption" tone="faint" style={styles.detail}>
                {seats}
              </Text>
            </>
          ) : null}
        </View>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  chip: {
    minHeight: 48,
    maxWidth: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.sm,
    paddingHorizontal: space.md,
    paddingVertical: space.xs,
    borderRadius: radius.pill,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
    outlineOffset: -2,
  },
  dot: { width: 8, height: 8, borderRadius: 4 },
  texts: { flexShrink: 1 },
  heading: { flexDirection: 'row', justifyContent: 'space-between', gap: space.xs },
  code: { flexShrink: 1, fontSize: font.size.sm, fontWeight: font.weight.bold },
  details: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  detail: { fontSize: 11 },
  pressed: { opacity: 0.8 },
});
