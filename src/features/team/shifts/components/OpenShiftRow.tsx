/*
 * Draws a shift that is still running, with the time it began by the clocks of its branch and how
 * long it has lasted, once for the eye and once for screen readers.
 */
import { LOCALE } from '@/core/config/constants';
import { formatTime } from '@/core/dates/dates';
import { useElapsedMinutes } from '@/domain/live/clock/useElapsedMinutes';
import { shiftDuration } from '@/domain/people/shifts/shiftDuration';
import type { StaffShift } from '@/domain/people/shifts/staffShift';
import { colors } from '@/ui/tokens';
import { useShiftZone } from '../useShiftZone';
import { ShiftRow } from './ShiftRow';
import { workerOf } from './workerOf';

const MINUTE_MS = 60_000;

export function OpenShiftRow({ shift }: { shift: StaffShift }) {
  const { clockedInAt } = shift;
  const minutes = useElapsedMinutes(clockedInAt);
  const zone = useShiftZone(shift);
  const time = formatTime(clockedInAt, LOCALE, zone);
  // The end is rebuilt from the counted minutes, so the text follows the counter: 90 minutes make
  // the start plus 5,400,000 ms. The null stands for the missing clock-out.
  const duration = shiftDuration(clockedInAt, null, Date.parse(clockedInAt) + minutes * MINUTE_MS);
  return (
    <ShiftRow
      {...workerOf(shift)}
      schedule={`Entró ${time} · lleva ${duration.text}`}
      scheduleSpoken={`Entró a las ${time}, lleva ${duration.spoken}`}
      statusLabel="En turno"
      statusColor={colors.success}
    />
  );
}
