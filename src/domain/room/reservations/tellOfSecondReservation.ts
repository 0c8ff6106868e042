/*
 * Puts two reservations that may be one and the same before the staff: it words the notice and
 * hands it to tellOfDouble, with a check on both and a way to open the other. It cancels nothing
 * itself.
 */
import { navigate } from '@/core/api/apiClient';
import { reservationKeys } from '@/core/cache/queryKeys';
import { formatDateTime } from '@/core/dates/dates';
import { tellOfDouble } from '@/core/writes/tellOfDouble';
import { zoneHere } from '@/domain/branches/branchZone';
import { esReservaViva } from './reservationDays';
import { fetchReservation, reservationPath } from './reservationQueries';
import type { Reservation } from './types';

/** The same party may have two tables, or there are two parties of that name: only people can tell. */
export function tellOfSecondReservation(own: Reservation, other: Reservation) {
  const start = formatDateTime(other.startAt, undefined, zoneHere());
  tellOfDouble({
    title:
      own.customerName === other.customerName
        ? `${other.customerName} tiene dos reservas`
        : `También hay una reserva de ${other.customerName}`,
    description: `La otra es para ${other.partySize}, ${start}. Quizás quedó de un intento sin respuesta: cancelá la que sobre.`,
    async isThere() {
      // Asks the server directly, past the query cache, as a cached status could be outdated. If
      // either request fails, the whole check rejects.
      const both = await Promise.all([own, other].map(({ id }) => fetchReservation(id)));
      // One that is no longer live is enough for false.
      return both.every(({ status }) => esReservaViva(status));
    },
    families: [reservationKeys.all],
    see: { label: 'Ver la otra', onPress: () => navigate({ to: `/${reservationPath(other.id)}` }) },
  });
}
