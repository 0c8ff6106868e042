/*
 * Draws one reservation of the agenda as a single button, with time, countdown, guest, party size
 * and status. The time follows the zone it is given, while the countdown is measured from the
 * current minute. The same values are joined into one label for screen readers.
 */
import { StyleSheet, View } from 'react-native';
import { LOCALE } from '@/core/config/constants';
import { formatTime } from '@/core/dates/dates';
import { useMinute } from '@/domain/live/clock/useMinute';
import { reservationCountdown } from '@/domain/room/reservations/reservationCountdown';
import { reservationStatusTone } from '@/domain/room/reservations/reservationLabels';
import type { Reservation } from '@/domain/room/reservations/types';
import { Badge, listSummary, PressableScale, RowSeparator, Text, tabularNums } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

type AgendaRowProps = {
  reservation: Reservation;
  timeZone: string;
  /**
   * False for the first row, which has nothing above to be set apart from.
   */
  showHairline: boolean;
  onPress: () => void;
};

export function AgendaRow({ reservation, timeZone, showHairline, onPress }: AgendaRowProps) {
  const { customerName, partySize, startAt, status } = reservation;
  const time = formatTime(startAt, LOCALE, timeZone);
  // The row takes the minute itself, so the countdown moves on without new data from the page.
  // Five minutes late reads "ahora" in the warning colour, and thirty reads "hace 30 min" in the
  // faint one.
  const { label: countdown, imminent } = reservationCountdown(startAt, useMinute());
  const { label, color } = reservationStatusTone(status);
  // Follows the order in which the row is read. The countdown can be empty, and the filter then
  // drops it, as the label would otherwise end in a stray comma.
  const name = [time, customerName, `${partySize} personas`, label, countdown];
  return (
    <View>
      {showHairline ? <RowSeparator inset={0} /> : null}
      <PressableScale
        role="button"
        aria-label={name.filter(Boolean).join(', ')}
        onPress={onPress}
        style={styles.row}
      >
        <View style={styles.when}>
          <Text numberOfLines={1} style={[styles.strong, tabularNums]}>
            {time}
          </Text>
          {countdown ? (
            <Text
              variant="caption"
              tone="faint"
              numberOfLines={1}
              style={imminent && { color: colors.warning }}
            >
              {countdown}
            </Text>
          ) : null}
        </View>
        <View style={[styles.bar, { backgroundColor: color }]} />
        <View style={styles.texts}>
          <Text numberOfLines={3} style={styles.strong}>
            {customerName}
          </Text>
          <Text variant="caption" tone="muted">
            {listSummary(partySize, null, 'personas', 'persona')}
          </Text>
        </View>
        <Badge label={label} color={color} />
      </PressableScale>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingVertical: space.sm,
  },
  when: { width: 92, alignItems: 'flex-end' },
  strong: { fontWeight: font.weight.bold },
  bar: { width: 3, alignSelf: 'stretch', borderRadius: 2 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
});
