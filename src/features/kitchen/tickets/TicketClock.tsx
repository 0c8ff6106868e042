import Clock from 'lucide-react-native/icons/clock';
import { useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatShortDateTime } from '@/core/dates/dates';
import { formatElapsed } from '@/domain/live/clock/formatElapsed';
import { clockTime, subscribeToClock } from '@/domain/live/clock/sharedClock';
import { Text, tabularNums } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

/** The clocks of a device and the service never agree quite. */
const TOLERANCE_S = 60;

type TicketClockProps = {
  since: string;
  /** The colour of the ticket's urgency. */
  tone?: string;
  tablet?: boolean;
};

export function TicketClock({ since, tone = colors.textFaint, tablet }: TicketClockProps) {
  const elapsed = useSyncExternalStore(
    subscribeToClock,
    () => Math.floor((clockTime() - Date.parse(since)) / 1000) || 0,
  );
  // A device whose clock begins years back knows no ages until the service has told it the time.
  const isUnknown = elapsed < -TOLERANCE_S;
  const text = isUnknown ? formatShortDateTime(since) : formatElapsed(elapsed);
  return (
    <View accessible aria-label={isUnknown ? text : `Hace ${text}`} style={styles.clock}>
      <Clock size={tablet ? 18 : 14} color={tone} />
      <Text style={[styles.time, tablet && styles.largeTime, { color: tone }]}>{text}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  clock: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  time: { ...tabularNums, fontSize: font.size.sm, fontWeight: font.weight.bold },
  largeTime: { fontSize: font.size.lg },
});
