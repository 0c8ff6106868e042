/*
 * Draws the tinted panel on top of a reservation: date and status, start time with a countdown,
 * then party size and end. A single accent colours background, border and countdown, while the
 * badge keeps the colour of the status. The countdown is worked out from the start and the current
 * minute, not stored.
 */
import Clock from 'lucide-react-native/icons/clock';
import Users from 'lucide-react-native/icons/users';
import { StyleSheet, View } from 'react-native';
import { LOCALE } from '@/core/config/constants';
import { formatDate, formatTime } from '@/core/dates/dates';
import { useMinute } from '@/domain/live/clock/useMinute';
import { reservationCountdown } from '@/domain/room/reservations/reservationCountdown';
import { reservationStatusTone } from '@/domain/room/reservations/reservationLabels';
import type { Reservation } from '@/domain/room/reservations/types';
import { Badge, listSummary, Text, tabularNums } from '@/ui';
import type { Icon } from '@/ui/icon';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';

/** When and for how many. It warns when the guests are about to come. */
export function ReservationHero({
  reservation,
  timeZone,
}: {
  reservation: Reservation;
  /**
   * Times are written in this zone, not the device's, so a phone set elsewhere shows the same
   * hour.
   */
  timeZone: string;
}) {
  const { startAt, endAt, partySize, status } = reservation;
  const { label, color } = reservationStatusTone(status);
  // Takes the minute from a hook, so the label moves on while the page stays open, without loading
  // the reservation again.
  const countdown = reservationCountdown(startAt, useMinute());
  // The warning colour belongs to the time just before the start. Once that has passed, the accent
  // returns to the colour of the status, even if the countdown still counts as imminent.
  const accent = countdown.imminent && !countdown.past ? colors.warning : color;
  return (
    <View
      style={[
        styles.hero,
        { backgroundColor: withAlpha(accent, 0.1), borderColor: withAlpha(accent, 0.35) },
      ]}
    >
      <View style={styles.line}>
        <Text tone="muted">{formatDate(startAt, LOCALE, timeZone)}</Text>
        <Badge label={label} color={color} />
      </View>
      <View style={styles.when}>
        <Text style={[styles.time, tabularNums]}>{formatTime(startAt, LOCALE, timeZone)}</Text>
        {countdown.label ? (
          <Text style={[styles.countdown, { color: accent }]}>{countdown.label}</Text>
        ) : null}
      </View>
      <View style={styles.facts}>
        <Fact icon={Users} text={listSummary(partySize, null, 'personas', 'persona')} />
        <Fact icon={Clock} text={`hasta ${formatTime(endAt, LOCALE, timeZone)}`} />
      </View>
    </View>
  );
}

/**
 * The icon is renamed to Glyph because JSX takes a lowercase tag for a built-in element, not for a
 * component in a variable.
 */
const Fact = ({ icon: Glyph, text }: { icon: Icon; text: string }) => (
  <View style={styles.fact}>
    <Glyph size={16} color={colors.textMuted} />
    <Text>{text}</Text>
  </View>
);

/**
 * The countdown shares the baseline of the much larger time and wraps below it where the width
 * runs out.
 */
const styles = StyleSheet.create({
  hero: { gap: space.sm, padding: space.lg, borderRadius: radius.lg, borderWidth: 1 },
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  when: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: space.md },
  time: { fontSize: font.size.xxl, lineHeight: 42, fontWeight: font.weight.black },
  countdown: { fontWeight: font.weight.bold },
  facts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.xl, rowGap: space.xs },
  fact: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
});
