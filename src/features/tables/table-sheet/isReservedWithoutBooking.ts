import type { Reservation } from '@/domain/room/reservations/types';
import type { DiningTable } from '@/domain/room/tables/types';

/** Somebody marked the table, but nobody knows for whom. */
export const isReservedWithoutBooking = (
  { status }: DiningTable,
  reservations: readonly Reservation[],
) => status === 'RESERVED' && reservations.length === 0;
