import { LOCALE } from '@/core/config/constants';
import { formatTime } from '@/core/dates/dates';
import type { Reservation } from '@/domain/room/reservations/types';
import { shownStatus } from '@/domain/room/tables/tableStatus';
import type { DiningTable } from '@/domain/room/tables/types';

/** What to ask before guests who have reserved one of two tables would share the account of strangers at the other. */
export function mergeWarning(
  [source, target]: readonly [DiningTable, DiningTable],
  reservationsFor: (table: DiningTable) => readonly Reservation[],
  zone?: string | null,
) {
  const expectedAt = (table: DiningTable) =>
    reservationsFor(table).find(({ status }) => status !== 'SEATED');
  const isReserved = (table: DiningTable) =>
    table.status === 'RESERVED' || expectedAt(table) !== undefined;
  const pairs = [
    { reserved: source, taken: target },
    { reserved: target, taken: source },
  ];
  const clash = pairs.find(
    ({ reserved, taken }) => isReserved(reserved) && shownStatus(taken) === 'OCCUPIED',
  );
  if (!clash) return null;
  const { reserved, taken } = clash;
  const expected = expectedAt(reserved);
  const whom = expected
    ? ` para ${expected.customerName} a las ${formatTime(expected.startAt, LOCALE, zone)}`
    : '';
  return {
    title: `La mesa ${reserved.code} está reservada`,
    message: `Está reservada${whom}, y en la ${taken.code} ya hay gente. Unidas tienen una sola cuenta: quienes reservaron la compartirían con ellos.`,
    confirmLabel: 'Unir igual',
  };
}
