/*
 * Draws one candidate table in the merge sheet as a pressable row, with a badge in the app colour,
 * the name, the seats and the area if there is one. Pressing just calls onPress; the merge and its
 * guard belong to the sheet.
 */
import UserRound from 'lucide-react-native/icons/user-round';
import { StyleSheet, View } from 'react-native';
import { tableName } from '@/domain/room/tables/joinedTables';
import type { DiningTable } from '@/domain/room/tables/types';
import { PressableScale, Text, useAppColor } from '@/ui';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

type MergeTargetRowProps = { table: DiningTable; disabled: boolean; onPress: () => void };

export function MergeTargetRow({ table, disabled, onPress }: MergeTargetRowProps) {
  // The badge and the spoken label use the bare code, while tableName also names the tables joined
  // to it, such as '3 + 1'.
  const { code, seats, area } = table;
  const appColor = useAppColor();
  return (
    <PressableScale
      role="button"
      aria-label={`Unir con la mesa ${code}`}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={[styles.row, disabled && styles.dimmed]}
    >
      <View style={[styles.badge, { backgroundColor: withAlpha(appColor, 0.14) }]}>
        <Text numberOfLines={1} style={[styles.strong, { color: appColor }]}>
          {code}
        </Text>
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={2} style={styles.strong}>
          {`Mesa ${tableName(table)}`}
        </Text>
        <View style={styles.facts}>
          <UserRound size={12} color={colors.textMuted} />
          <Text variant="caption" tone="muted" numberOfLines={1} style={styles.grow}>
            {area ? `${seats} · ${area}` : `${seats}`}
          </Text>
        </View>
      </View>
    </PressableScale>
  );
}

/**
 * The badge is 44 to 88 wide, so short codes get badges of one width and a long code is cut to one
 * line instead of squeezing the texts. The texts take what is left of the row.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    minHeight: 56,
    paddingVertical: space.sm,
  },
  dimmed: { opacity: 0.5 },
  badge: {
    minWidth: 44,
    maxWidth: 88,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: space.sm,
    borderRadius: radius.md,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  strong: { fontWeight: font.weight.bold },
  facts: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  grow: { flex: 1 },
});
