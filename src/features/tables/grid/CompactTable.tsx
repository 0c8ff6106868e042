/*
 * Draws one table as a small pressable tile: a circle with its code and marks, then its status and
 * guest beneath. The table gives the colour and the texts, while the order count and the
 * reservation come from the parent and may be missing. The same facts are gathered into one spoken
 * label. The tile is memoised, so `onSelect` has to keep its identity.
 */
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { shortTableCode } from '@/domain/room/tables/shortTableCode';
import {
  TABLE_STATUS,
  tableAccessibilityLabel,
  tableLook,
  tableStatusText,
} from '@/domain/room/tables/tableStatus';
import type { DiningTable } from '@/domain/room/tables/types';
import { listSummary, PressableScale, Text } from '@/ui';
import { FittingText } from '@/ui/text/FittingText';
import { colors, font, withAlpha } from '@/ui/tokens';
import { OpenCount } from '../drawing/OpenCount';

type CompactTableProps = {
  table: DiningTable;
  /** Null while nobody knows. */
  openCount: number | null;
  reservationHint?: string;
  onSelect: (table: DiningTable) => void;
};

const LONG_LABEL = 5;
const SEPARATOR = ' · ';

/** Its height never changes: orders and reservations come after the tables, and would move those below. */
export const CompactTable = memo(function CompactTable({
  table,
  openCount,
  reservationHint,
  onSelect,
}: CompactTableProps) {
  const { color } = tableLook(table);
  const { code, joinedCodes } = table;
  // Code `12` alone reads `M12`; with joined codes it goes through `shortTableCode` as they do,
  // and no M is put before it.
  const name = /^\d+$/.test(code) && !joinedCodes ? `M${code}` : shortTableCode(code);
  const label = [name, ...(joinedCodes ?? []).map(shortTableCode)].join(' + ');
  // Joined tables take the small type however short their label is; `M12` has three characters and
  // stays large.
  const isLong = label.length > LONG_LABEL || joinedCodes !== undefined;
  // `21:30 · Ana · 4` gives the time `21:30` and the parts `Ana` and `4`, which are joined again
  // for the line below.
  const [time, ...guest] = reservationHint?.split(SEPARATOR) ?? [];
  // A count of zero is still spoken, and an unknown one is left out; the badge waits for a second
  // order.
  const spoken = [
    tableAccessibilityLabel(table),
    openCount !== null && listSummary(openCount, null, 'pedidos abiertos', 'pedido abierto'),
    reservationHint && `reserva ${reservationHint}`,
  ];
  return (
    <PressableScale
      role="button"
      aria-label={spoken.filter(Boolean).join(', ')}
      onPress={() => onSelect(table)}
      style={styles.tile}
    >
      <View
        style={[
          styles.circle,
          { backgroundColor: withAlpha(color, 0.13), borderColor: withAlpha(color, 0.6) },
        ]}
      >
        <Text numberOfLines={2} style={[styles.label, isLong && styles.longLabel]}>
          {label}
        </Text>
        {time ? <Text style={styles.time}>{time}</Text> : null}
        <View style={[styles.dot, { backgroundColor: color }]} />
        {openCount !== null && openCount > 1 ? (
          <OpenCount count={openCount} color={color} overhang={4} />
        ) : null}
      </View>
      <FittingText variant="caption" style={[styles.status, { color }]}>
        {tableStatusText(table)}
      </FittingText>
      <Text numberOfLines={1} style={styles.guest}>
        {guest.join(SEPARATOR)}
      </Text>
    </PressableScale>
  );
});

const SIZE = 64;

/**
 * The guest's line keeps its 14 points when empty, and the circle has a fixed size, so a
 * reservation that arrives late doesn't make the tile grow.
 */
const styles = StyleSheet.create({
  status: { alignSelf: 'stretch', textAlign: 'center' },
  tile: { alignItems: 'center', gap: 2, borderRadius: 12 },
  circle: {
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 4,
    marginBottom: 2,
    borderRadius: SIZE / 2,
    borderWidth: 1.5,
  },
  label: {
    fontSize: 20,
    lineHeight: 24,
    fontWeight: font.weight.bold,
    textAlign: 'center',
  },
  longLabel: { fontSize: 13, lineHeight: 16 },
  dot: {
    position: 'absolute',
    right: 1,
    bottom: 1,
    width: 14,
    height: 14,
    borderRadius: 7,
    borderWidth: 2,
    borderColor: colors.bg,
  },
  time: { fontSize: 12, lineHeight: 14, fontWeight: font.weight.medium },
  guest: {
    minHeight: 14,
    maxWidth: '100%',
    fontSize: 12,
    lineHeight: 14,
    color: TABLE_STATUS.RESERVED.color,
  },
});
