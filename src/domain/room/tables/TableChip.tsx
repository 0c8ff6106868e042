import Check from 'lucide-react-native/icons/check';
import UserRound from 'lucide-react-native/icons/user-round';
import { StyleSheet, View } from 'react-native';
import { Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space, withAlpha } from '@/ui/tokens';
import { tableName } from './joinedTables';
import { TABLE_STATUS, tableAccessibilityLabel, tableLook, tableStatusText } from './tableStatus';
import type { DiningTable } from './types';

/** Of the narrowest: its status and its seats in one line. */
export const CHIP_WIDTH = 102;

const HEIGHT = 48;

type TableChipProps = {
  table: DiningTable;
  selected: boolean;
  /** Who has reserved it for later: said in place of its status, unless guests are still there. */
  reservedFor?: string;
  onPress: () => void;
};

/** Stands in `TableColumns`. */
export function TableChip({ table, selected, reservedFor, onPress }: TableChipProps) {
  const appColor = useAppColor();
  const { seats } = table;
  const isFree = table.status === 'AVAILABLE' || table.status === 'RESERVED';
  const reservation = isFree ? reservedFor : undefined;
  const { color } = reservation ? TABLE_STATUS.RESERVED : tableLook(table);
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
      <View style={styles.heading}>
        <View style={[styles.dot, { backgroundColor: color }]} />
        {/* Whole: cut short, "Privado 1" and "Privado 2" are the same table. */}
        <Text style={[styles.code, selected && { color: appColor }]}>{tableName(table)}</Text>
        {/* There is room for it beside the code: a chip that grew would push the others away. */}
        {selected ? <Check size={16} color={appColor} /> : null}
      </View>
      <View style={styles.details}>
        <Text variant="caption" style={[styles.detail, { color }]}>
          {reservation ?? tableStatusText(table)}
        </Text>
        {seats > 0 ? (
          <View style={styles.seats}>
            <UserRound size={11} color={colors.textFaint} />
            <Text variant="caption" tone="faint" style={styles.detail}>
              {seats}
            </Text>
          </View>
        ) : null}
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  chip: {
    flexGrow: 1,
    flexBasis: CHIP_WIDTH,
    minHeight: HEIGHT,
    justifyContent: 'center',
    marginBottom: space.sm,
    paddingHorizontal: space.sm,
    paddingVertical: space.xs,
    // Round as long as its name takes one line, and no closer to the letters where it takes two.
    borderRadius: HEIGHT / 2,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.surface,
    outlineOffset: -2,
  },
  dot: { width: 8, height: 8, borderRadius: 4 },
  heading: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  code: { flex: 1, fontSize: font.size.sm, fontWeight: font.weight.bold },
  details: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 3 },
  seats: { flexDirection: 'row', alignItems: 'center', gap: 3 },
  detail: { fontSize: 11 },
  pressed: { opacity: 0.8 },
});
