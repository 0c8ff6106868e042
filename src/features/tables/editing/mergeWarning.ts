/*
 * Decides whether joining two tables needs a question first, and words it. The tables are sorted
 * into taken and reserved, and the answer is null when at most one is taken and none is reserved.
 * Otherwise it is a title, a message and a confirm label for the dialog.
 */
import { LOCALE } from '@/core/config/constants';
import { formatTime } from '@/core/dates/dates';
import type { Reservation } from '@/domain/room/reservations/types';
import { tableName } from '@/domain/room/tables/joinedTables';
import type { DiningTable } from '@/domain/room/tables/types';
import { nextReservation } from '../reservation-hints/reservationsByTable';

/** What to ask before two parties would share one account, or one would find its table taken. */
export function mergeWarning(
  tables: readonly [source: DiningTable, target: DiningTable],
  reservationsFor: (table: DiningTable) => readonly Reservation[],
  zone?: string | null,
) {
  const taken = tables.filter(({ status }) => status === 'OCCUPIED');
  const reserved = tables.flatMap((table) => {
    // A taken table doesn't count as reserved, even with a booking ahead: an occupied one with a
    // reservation for Ana, joined to a free one, asks nothing.
    const whom = taken.includes(table) ? null : reservationOf(table, reservationsFor(table), zone);
    return whom ? { name: tableName(table), whom } : [];
  });
  const [source, target] = tables;
  const [first, second] = reserved;
  if (taken.length === 2) {
    return ask(
      'En las dos mesas hay gente',
      `Unidas tienen una sola cuenta: la compartirían quienes están en la ${tableName(source)} y en la ${tableName(target)}.`,
    );
  }
  // From here at most one table is taken. With a taken and a reserved one, first is the reserved
  // table, whichever side it came from.
  if (!first) return null;
  if (second) {
    return ask(
      'Las dos mesas están reservadas',
      `La ${first.name} está ${first.whom}; la ${second.name}, ${second.whom}. Unidas son una sola mesa, con una sola cuenta.`,
    );
  }
  return ask(
    `La mesa ${first.name} está reservada`,
    taken[0]
      ? `Está ${first.whom}, y en la ${tableName(taken[0])} ya hay gente. Unidas tienen una sola cuenta: quienes reservaron la compartirían con ellos.`
      : `Está ${first.whom}. Si la unís para otra gente, quienes reservaron la van a encontrar ocupada.`,
  );
}

const ask = (title: string, message: string) => ({ title, message, confirmLabel: 'Unir igual' });

function reservationOf(
  { status }: DiningTable,
  reservations: readonly Reservation[],
  zone?: string | null,
) {
  const expected = nextReservation(reservations);
  // A coming reservation wins over the status, as it gives a name and an hour; the status alone
  // yields just 'reservada'.
  if (!expected) return status === 'RESERVED' ? 'reservada' : null;
  const time = formatTime(expected.startAt, LOCALE, zone);
  return `reservada para ${expected.customerName} a las ${time}`;
}
