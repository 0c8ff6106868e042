/*
 * Draws a shift that is no longer running, with its start and length. The status picks the badge,
 * and the clock-out time picks the wording, each without regard to the other.
 */
import { LOCALE } from '@/core/config/constants';
import { formatDateTime } from '@/core/dates/dates';
import { shiftDuration } from '@/domain/people/shifts/shiftDuration';
import type { StaffShift } from '@/domain/people/shifts/staffShift';
import { colors } from '@/ui/tokens';
import { useShiftZone } from '../useShiftZone';
import { ShiftRow } from './ShiftRow';
import { workerOf } from './workerOf';

export function PastShiftRow({ shift }: { shift: StaffShift }) {
  // Any status but ADJUSTED is shown as closed.
  const isAdjusted = shift.status === 'ADJUSTED';
  const zone = useShiftZone(shift);
  return (
    <ShiftRow
      {...workerOf(shift)}
      {...scheduleOf(shift, zone)}
      statusLabel={isAdjusted ? 'Ajustado' : 'Cerrado'}
      statusColor={isAdjusted ? colors.warning : colors.textFaint}
    />
  );
}

function scheduleOf({ clockedInAt, clockedOutAt }: StaffShift, zone: string) {
  const when = formatDateTime(clockedInAt, LOCALE, zone);
  // A past shift may lack its end. It has no length then, and passing nothing on to shiftDuration
  // would be no answer, so the text says that it is missing.
  if (!clockedOutAt) {
    return {
      schedule: `${when} · sin salida registrada`,
      scheduleSpoken: `Entró ${when}, sin salida registrada`,
    };
  }
  const { text, spoken } = shiftDuration(clockedInAt, clockedOutAt);
  return { schedule: `${when} · ${text}`, scheduleSpoken: `Entró ${when}, trabajó ${spoken}` };
}
