/*
 * Turns the totals of a set of reservations into a strip of three figures: how many there are, how
 * many people they bring and how many still need confirming. The caller does the counting and
 * names the first figure.
 */
import CalendarCheck from 'lucide-react-native/icons/calendar-check';
import Clock from 'lucide-react-native/icons/clock';
import Users from 'lucide-react-native/icons/users';
import type { resumenReservas } from '@/domain/room/reservations/reservationDays';
import { StatStrip } from '@/ui';
import { colors } from '@/ui/tokens';

type ReservationStatsProps = {
  /**
   * Tied to what the counting function returns, so a renamed total fails to compile here.
   */
  resumen: ReturnType<typeof resumenReservas>;
  /** What the reservations counted are. */
  countLabel: string;
};

/** Nothing where nobody is expected. */
export function ReservationStats({
  resumen: { reservas, personas, pendientes },
  countLabel,
}: ReservationStatsProps) {
  if (reservas === 0) return null;
  return (
    <StatStrip
      items={[
        { label: countLabel, value: String(reservas), icon: CalendarCheck },
        { label: 'Personas', value: String(personas), icon: Users },
        {
          label: 'Por confirmar',
          value: String(pendientes),
          icon: Clock,
          tone: pendientes > 0 ? colors.warning : undefined,
        },
      ]}
    />
  );
}
