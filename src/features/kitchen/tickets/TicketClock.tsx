import Clock from 'lucide-react-native/icons/clock';
import { StyleSheet, View } from 'react-native';
import { formatElapsed } from '@/domain/live/clock/formatElapsed';
import { useTicketElapsed } from '@/domain/live/clock/useTicketElapsed';
import { Text, tabularNums } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

type TicketClockProps = {
  since: string;
  /** The colour of the ticket's urgency. */
  tone?: string;
  tablet?: boolean;
};

export function TicketClock({ since, tone = colors.textFaint, tablet }: TicketClockProps) {
  const text = formatElapsed(useTicketElapsed(since));
  return (
    <View accessible aria-label={`Hace ${text}`} style={styles.clock}>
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
