import type { Reservation } from '@/domain/room/reservations/types';
import { shownStatus } from '@/domain/room/tables/tableStatus';
import type { DiningTable } from '@/domain/room/tables/types';

/** What to ask before guests who have reserved a table would share the account of strangers. */
export function mergeWarning(
  source: DiningTable,
  target: DiningTable,
  reservations: readonly Reservation[],
) {
  const expected = reservations.find(({ status }) => status !== 'SEATED');
  const isReserved = expected !== undefined || source.status === 'RESERVED';
  if (!isReserved || shownStatus(target) !== 'OCCUPIED') return null;
  const whom = expected ? ` para ${expected.customerName}` : '';
  return {
    title: `La mesa ${source.code} está reservada`,
    message: `Está reservada${whom}, y en la ${target.code} ya hay gente. Unidas tienen una sola cuenta: quienes reservaron la compartirían con ellos.`,
    confirmLabel: 'Unir igual',
  };
}
