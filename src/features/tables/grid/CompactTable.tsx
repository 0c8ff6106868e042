import ReceiptText from 'lucide-react-native/icons/receipt-text';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { shortTableCode } from '@/domain/room/tables/shortTableCode';
import {
  shownStatus,
  TABLE_STATUS,
  tableAccessibilityLabel,
  tableStatusText,
} from '@/domain/room/tables/tableStatus';
import type { DiningTable } from '@/domain/room/tables/types';
import { PressableScale, Text } from '@/ui';
import { FittingText } from '@/ui/text/FittingText';
import { colors, font, withAlpha } from '@/ui/tokens';

type CompactTableProps = {
  table: DiningTable;
  openCount: number;
  reservationHint?: string;
  onSelect: (table: DiningTable) => void;
};

const LONG_LABEL = 5;

export const CompactTable = memo(function CompactTable({
  table,
  openCount,
  reservationHint,
  onSelect,
}: CompactTableProps) {
  const { color } = TABLE_STATUS[shownStatus(table)];
  const label = /^\d+$/.test(table.code) ? `M${table.code}` : shortTableCode(table.code);
  const spoken = `${tableAccessibilityLabel(table)}, ${openCount} pedidos abiertos`;
  return (
    <PressableScale
      role="button"
      aria-label={reservationHint ? `${spoken}, reserva ${reservationHint}` : spoken}
      onPress={() => onSelect(table)}
      style={styles.tile}
    >
      <View
        style={[
          styles.circle,
          { backgroundColor: withAlpha(color, 0.13), borderColor: withAlpha(color, 0.6) },
        ]}
      >
        <Text
          numberOfLines={2}
          style={[styles.label, label.length > LONG_LABEL && styles.longLabel]}
        >
          {label}
        </Text>
        <View style={[styles.dot, { backgroundColor: color }]} />
      </View>
      <FittingText variant="caption" style={[styles.status, { color }]}>
        {tableStatusText(table)}
      </FittingText>
      {openCount > 1 ? (
        <View style={styles.orders}>
          <ReceiptText size={12} color={colors.textMuted} />
          <Text variant="caption" tone="muted">{`${openCount} pedidos`}</Text>
        </View>
      ) : null}
      {reservationHint ? <NextReservation hint={reservationHint} /> : null}
    </PressableScale>
  );
});

const SEPARATOR = ' · ';

/** The tile is too narrow for both in one line: the time stands above the name. */
function NextReservation({ hint }: { hint: string }) {
  const [time = '', ...name] = hint.split(SEPARATOR);
  return (
    <View style={styles.reservation}>
      <FittingText variant="caption" style={styles.hint}>
        {time}
      </FittingText>
      <Text variant="caption" numberOfLines={2} style={styles.hint}>
        {name.join(SEPARATOR)}
      </Text>
    </View>
  );
}

const SIZE = 64;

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
  orders: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  reservation: { alignSelf: 'stretch' },
  hint: {
    fontSize: 12,
    lineHeight: 15,
    color: TABLE_STATUS.RESERVED.color,
    textAlign: 'center',
  },
});
