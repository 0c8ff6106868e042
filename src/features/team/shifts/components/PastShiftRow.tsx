import { formatDateTime } from '@/core/dates/dates';
import { shiftDuration } from '@/domain/people/shifts/shiftDuration';
import type { StaffShift } from '@/domain/people/shifts/staffShift';
import { colors } from '@/ui/tokens';
import { ShiftRow } from './ShiftRow';
import { workerOf } from './workerOf';

export function PastShiftRow({ shift }: { shift: StaffShift }) {
  const isAdjusted = shift.status === 'ADJUSTED';
  return (
    <ShiftRow
      {...workerOf(shift)}
      {...scheduleOf(shift)}
      statusLabel={isAdjusted ? 'Ajustado' : 'Cerrado'}
      statusColor={isAdjusted ? colors.warning : colors.textFaint}
    />
  );
}

function scheduleOf({ clockedInAt, clockedOutAt }: StaffShift) {
  const when = formatDateTime(clockedInAt);
  if (!clockedOutAt) {
    return {
      schedule: `${when} · sin salida registrada`,
      scheduleSpoken: `Entró ${when}, sin salida registrada`,
    };
  }
  const { text, spoken } = shiftDuration(clockedInAt, clockedOutAt);
  return { schedule: `${when} · ${text}`, scheduleSpoken: `Entró ${when}, trabajó ${spoken}` };
}
