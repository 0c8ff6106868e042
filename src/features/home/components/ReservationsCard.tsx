/*
 * Lists today's reservations with name, party size and time, in the order they are given.
 */
import { View } from 'react-native';
import { LOCALE } from '@/core/config/constants';
import { formatTime } from '@/core/dates/dates';
import { useZoneHere } from '@/domain/branches/branchZone';
import type { TodayReservation } from '@/domain/reports/homeSummaryQuery';
import { CardLine } from './CardLine';
import { HomeCard } from './HomeCard';

type ReservationsCardProps = {
  reservations: readonly TodayReservation[];
  onPress?: () => void;
};

/**
 * Limits the rows; the title still counts all the reservations.
 */
const SHOWN = 4;

export function ReservationsCard({ reservations, onPress }: ReservationsCardProps) {
  // Read before the early return, since hooks have to run in the same order on every render.
  const zone = useZoneHere();
  if (reservations.length === 0) return null;
  // The party size goes into the suffix, so a long name is cut before it: a party of 4 keeps its
  // '· 4p'.
  return (
    <HomeCard title={`Reservas de hoy (${reservations.length})`} onPress={onPress}>
      <View>
        {reservations.slice(0, SHOWN).map(({ id, customerName, partySize, startAt }) => (
          <CardLine
            key={id}
            label={customerName || 'Reserva'}
            suffix={`\u00a0· ${partySize}p`}
            value={formatTime(startAt, LOCALE, zone)}
          />
        ))}
      </View>
    </HomeCard>
  );
}
