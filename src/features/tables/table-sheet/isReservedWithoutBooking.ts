import type { TableActionSheetProps } from './TableActionSheetProps';

type MarkedTable = Pick<TableActionSheetProps, 'table' | 'reservations' | 'knowsReservations'>;

/** Somebody marked the table, but nobody knows for whom. */
export const isReservedWithoutBooking = ({ table, reservations, knowsReservations }: MarkedTable) =>
  table.status === 'RESERVED' && knowsReservations && reservations.length === 0;
