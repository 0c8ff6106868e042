/*
 * Draws the panel of an open shift, at work or on a break. The presence of openBreak decides
 * nearly all of it: the colour, the label, what the timer counts from and which buttons are
 * offered. The buttons call back into the shifts object passed in, and its next value redraws the
 * panel. No state is kept here.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';
import { LOCALE } from '@/core/config/constants';
import { formatTime } from '@/core/dates/dates';
import { formatElapsed } from '@/domain/live/clock/formatElapsed';
import { useTicketElapsed } from '@/domain/live/clock/useTicketElapsed';
import { Button, Text, tabularNums } from '@/ui';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import type { useManageShifts } from '../useManageShifts';
import { useShiftZone } from '../useShiftZone';

type ActiveShiftProps = {
  /**
   * Passed down whole instead of being read again: a second useManageShifts would have its own
   * isPending and wouldn't know of a write started by the first.
   */
  shifts: ReturnType<typeof useManageShifts>;
  clockedInAt: string;
};

export function ActiveShift({ shifts, clockedInAt }: ActiveShiftProps) {
  const { activeShift, openBreak, isElsewhere, isPending } = shifts;
  // On a break the large timer counts the break. Clocked in at 9:00 and on a break since 13:00, at
  // 13:20 it stands at 20 minutes, and the small line below at 4 hours 20.
  const since = openBreak?.startAt ?? clockedInAt;
  // The start is told in the time zone of the shift, which may belong to another branch than the
  // current one.
  const zone = useShiftZone(activeShift);
  const elapsed = useTicketElapsed(since);
  // Counted even when no break is open, as hooks can't be called conditionally. Breaks aren't
  // taken off.
  const worked = useTicketElapsed(clockedInAt);
  const color = openBreak ? colors.warning : colors.success;
  // Screen readers get the status and its start as one text. The running timers are hidden from
  // them, since they keep changing.
  return (
    <LinearGradient
      colors={[withAlpha(color, 0.2), withAlpha(color, 0.04)]}
      start={{ x: 0, y: 0 }}
      end={{ x: 1, y: 1 }}
      style={[styles.panel, { borderColor: withAlpha(color, 0.25) }]}
    >
      <View accessible style={styles.status}>
        <View style={[styles.dot, { backgroundColor: color }]} />
        <Text style={[styles.strong, { color }]}>{openBreak ? 'En descanso' : 'En turno'}</Text>
        <Text variant="caption" tone="muted">{`desde ${formatTime(since, LOCALE, zone)}`}</Text>
      </View>
      <View aria-hidden>
        <Text style={[styles.timer, tabularNums]}>{formatElapsed(elapsed)}</Text>
        {openBreak ? (
          <Text variant="caption" tone="muted" style={tabularNums}>
            {`Turno: ${formatElapsed(worked)}`}
          </Text>
        ) : null}
      </View>
      {isElsewhere ? (
        // The till here asks for a shift here, and would send people back and forth.
        <Text variant="caption">
          Este turno es de otra sucursal. Para trabajar en esta, cerralo e iniciá uno nuevo.
        </Text>
      ) : null}
      {openBreak ? (
        <Button title="Terminar descanso" loading={isPending} onPress={shifts.endBreak} />
      ) : (
        <View style={styles.breaks}>
          <BreakButton title="Descanso pagado" shifts={shifts} type="PAID" />
          <BreakButton title="No pagado" shifts={shifts} type="UNPAID" />
        </View>
      )}
      <Button title="Cerrar turno" variant="ghost" loading={isPending} onPress={shifts.clockOut} />
    </LinearGradient>
  );
}

/**
 * The type comes from the parameter of startBreak, so a kind of break it doesn't take won't
 * compile here.
 */
type BreakButtonProps = Pick<ActiveShiftProps, 'shifts'> & {
  title: string;
  type: Parameters<ActiveShiftProps['shifts']['startBreak']>[0];
};

/**
 * Both buttons share one isPending: while either break is being started, neither can be used for
 * another.
 */
const BreakButton = ({ title, shifts, type }: BreakButtonProps) => (
  <View style={styles.half}>
    <Button
      title={title}
      variant="secondary"
      // As tall as the one beside it, whose text may take two lines.
      style={styles.tall}
      loading={shifts.isPending}
      onPress={() => shifts.startBreak(type)}
    />
  </View>
);

const styles = StyleSheet.create({
  panel: { gap: space.md, padding: space.lg, borderRadius: radius.lg, borderWidth: 1 },
  status: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.sm },
  dot: { width: 8, height: 8, borderRadius: 4 },
  strong: { fontWeight: font.weight.bold },
  timer: { fontSize: 44, lineHeight: 52, fontWeight: font.weight.black },
  breaks: { flexDirection: 'row', gap: space.md },
  half: { flex: 1 },
  tall: { flexGrow: 1 },
});
