/*
 * Draws one table as a radio option: a badge with its code, then its name, capacity and area, and
 * who has reserved it if anyone has. It keeps no state; the parent decides whether it is chosen or
 * disabled and acts on the press.
 */
import Check from 'lucide-react-native/icons/check';
import { StyleSheet, View } from 'react-native';
import { tableName } from '@/domain/room/tables/joinedTables';
import { TABLE_STATUS } from '@/domain/room/tables/tableStatus';
import type { DiningTable } from '@/domain/room/tables/types';
import { Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

type FreeTableRowProps = {
  table: DiningTable;
  /** Who has reserved it for later. */
  reservedFor?: string;
  isChosen: boolean;
  /**
   * Dims the row exactly as a press does, besides blocking it.
   */
  disabled: boolean;
  onPress: () => void;
};

export function FreeTableRow({
  table,
  reservedFor,
  isChosen,
  disabled,
  onPress,
}: FreeTableRowProps) {
  const appColor = useAppColor();
  // The badge has room for the bare `code` only. The row's text and its spoken label use
  // `tableName`, which is given the whole table.
  const { code, seats, area } = table;
  const name = tableName(table);
  // The spoken label is joined from the parts that exist: with name 4 and no reservation it is
  // "Seleccionar mesa 4", without a trailing comma. The `radio` role needs the `radiogroup` that
  // the list puts around its rows.
  return (
    <Pressable
      role="radio"
      aria-label={[`Seleccionar mesa ${name}`, reservedFor].filter(Boolean).join(', ')}
      aria-checked={isChosen}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        isChosen && { borderColor: appColor, backgroundColor: withAlpha(appColor, 0.08) },
        (pressed || disabled) && styles.dimmed,
      ]}
    >
      <View style={[styles.badge, { backgroundColor: withAlpha(appColor, 0.14) }]}>
        <Text numberOfLines={1} style={[styles.code, { color: appColor }]}>
          {code}
        </Text>
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={2} style={styles.name}>{`Mesa ${name}`}</Text>
        <Text variant="caption" tone="muted" numberOfLines={1}>
          {`Capacidad: ${seats}${area ? ` · ${area}` : ''}`}
        </Text>
        {reservedFor ? (
          <Text variant="caption" style={{ color: TABLE_STATUS.RESERVED.color }}>
            {reservedFor}
          </Text>
        ) : null}
      </View>
      {isChosen ? <Check size={20} color={appColor} /> : null}
    </Pressable>
  );
}

/**
 * The border is there on unchosen rows too, so choosing one changes only its colours and nothing
 * shifts. A badge starts as a 44 by 44 square and widens with its code up to 96, after which the
 * single line is cut. `texts` takes the remaining width, which keeps the check mark at the right
 * edge.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    padding: space.md,
    borderRadius: radius.md,
    borderWidth: 1,
    borderColor: colors.border,
    backgroundColor: colors.field,
  },
  dimmed: { opacity: 0.6 },
  badge: {
    minWidth: 44,
    maxWidth: 96,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.sm,
    borderRadius: radius.md,
  },
  code: { fontWeight: font.weight.bold },
  texts: { flex: 1 },
  name: { fontWeight: font.weight.medium },
});
