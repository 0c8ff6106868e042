/*
 * Draws one reservation as a pressable row that opens its detail screen. It gets ready-made texts
 * and colours for the status, but works out the time and the countdown itself from the start and
 * the given zone. The minute clock is read inside the row, so the countdown moves on without new
 * props from the list.
 */
import { router } from 'expo-router';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { LOCALE } from '@/core/config/constants';
import { formatDateTime, formatTime } from '@/core/dates/dates';
import { initialsOf } from '@/core/text/initialsOf';
import { useMinute } from '@/domain/live/clock/useMinute';
import { reservationCountdown } from '@/domain/room/reservations/reservationCountdown';
import { Badge, PersonAvatar, PressableScale, Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

type ReservationRowProps = {
  id: string;
  customerName: string;
  partySize: number;
  /**
   * Formatted for display with the zone below, while the countdown takes it without one.
   */
  startAt: string;
  statusLabel: string;
  statusColor: string;
  /**
   * The zone in which the start is written, so the device's own zone does not decide the hour
   * shown.
   */
  timeZone: string;
  /** Where the day stands above the row. */
  hideDate?: boolean;
};

/**
 * All props are strings, numbers or booleans, so the shallow comparison of memo holds when the
 * list renders again with equal values. Passing an object or a callback made during render would
 * defeat it.
 */
export const ReservationRow = memo(function ReservationRow({
  id,
  customerName,
  partySize,
  startAt,
  statusLabel,
  statusColor,
  timeZone,
  hideDate = false,
}: ReservationRowProps) {
  // A hook inside a memoized component still renders it again when its value changes, so memo does
  // not freeze the countdown.
  const countdown = reservationCountdown(startAt, useMinute());
  // Both formatters take the same arguments, so only the function is chosen. The result also goes
  // into the accessible label.
  const time = (hideDate ? formatTime : formatDateTime)(startAt, LOCALE, timeZone);
  return (
    <PressableScale
      role="button"
      aria-label={`Reserva de ${customerName}, ${partySize} personas, ${time}, ${statusLabel}`}
      // A second quick tap finds the screen open already.
      onPress={() => router.navigate({ pathname: '/reservations/[id]', params: { id } })}
      style={styles.row}
    >
      <PersonAvatar name={customerName} initials={initialsOf(customerName)} size={48} />
      <View style={styles.texts}>
        <View style={styles.line}>
          <Text numberOfLines={2} style={styles.name}>
            {customerName}
          </Text>
          <Badge label={statusLabel} color={statusColor} />
        </View>
        <View style={styles.line}>
          <Text variant="caption" tone="muted" numberOfLines={1} style={styles.when}>
            {`${partySize} pers. · ${time}`}
            {countdown.label ? (
              <Text
                variant="caption"
                tone="faint"
                style={countdown.imminent && { color: colors.warning }}
              >
                {` · ${countdown.label}`}
              </Text>
            ) : null}
          </Text>
          <ChevronRight size={18} color={colors.textFaint} />
        </View>
      </View>
    </PressableScale>
  );
});

/**
 * The flexible name and time take the remaining width, which keeps the badge and the chevron at
 * the right edge.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.md,
    paddingVertical: space.sm,
  },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  name: { flex: 1, fontWeight: font.weight.bold },
  when: { flex: 1 },
});
