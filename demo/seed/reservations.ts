import { addDays } from '@/core/dates/calendarDate';
import { isoDateInTz, zonedWallTimeToUtcIso } from '@/core/dates/dates';
import { idOf } from '../engine/ids';
import type { Service } from '../engine/service';
import type { Reservation, ReservationSettings } from '../records/reservations';
import { put } from '../state';
import { BRANCHES, RESTAURANT } from './businesses';
import { tableId } from './floor';

const ZONE = 'America/Santiago';
const STAY_MS = 90 * 60_000;

export const reservationId = (customerName: string) => idOf(`reservation ${customerName}`);

export const newReservationSettings = (branchId: string): ReservationSettings => ({
  id: branchId,
  waitlistEnabled: true,
  reservationLeadTimeMinutes: 60,
  reservationSlotDurationMinutes: 90,
  maxReservationPartySize: 12,
  reservationDepositRequired: false,
  reservationDepositAmount: null,
  reservationNoShowFeeAmount: '10000.00',
  reservationCancellationWindowHours: 24,
});

/** Lunch and dinner of the day on which the service starts, and what is left of the evening before. */
export function addReservations({ state, clock }: Service): void {
  const today = isoDateInTz(clock.now(), ZONE);
  const add = (
    day: number,
    time: string,
    customerName: string,
    partySize: number,
    special: Partial<Reservation> = {},
  ) => {
    const startAt = zonedWallTimeToUtcIso(addDays(today, day), time, ZONE);
    put(state.reservations, {
      id: reservationId(customerName),
      tenantId: RESTAURANT,
      locationId: BRANCHES.center,
      customerName,
      customerPhone: '+56 9 8123 4500',
      partySize,
      startAt,
      endAt: new Date(Date.parse(startAt) + STAY_MS).toISOString(),
      status: 'CONFIRMED',
      tableId: null,
      notes: null,
      channel: 'PHONE',
      depositAmount: null,
      depositChargedAt: null,
      noShowFeeAmount: null,
      noShowFeeChargedAt: null,
      ...special,
    });
  };
  add(-1, '20:30', 'Isabel Contreras', 4, { status: 'SEATED', tableId: tableId('3') });
  add(-1, '21:00', 'Andrés Molina', 2, { status: 'NO_SHOW', noShowFeeAmount: '10000.00' });
  add(0, '13:00', 'Valentina Herrera', 4, { tableId: tableId('1') });
  add(0, '13:30', 'Cumpleaños de Martina Sepúlveda', 10, {
    status: 'PENDING',
    channel: 'WEB',
    depositAmount: '30000.00',
    notes: 'Traen torta. Una silla de bebé.',
  });
  add(0, '14:00', 'Joaquín Paillalef', 2, { status: 'PENDING', customerPhone: null });
  add(0, '14:00', 'Sofía Valdés', 3, { status: 'CANCELLED', channel: 'WEB' });
  add(0, '20:00', 'Ricardo Bustos', 2, { tableId: tableId('T1'), channel: 'WEB' });
  add(0, '20:30', 'Familia Quilodrán', 6);
  add(0, '21:30', 'Macarena Ortiz', 4, { status: 'PENDING', channel: 'POS' });
  add(1, '13:30', 'Oficina Notarial Lastarria', 8, {
    depositAmount: '24000.00',
    depositChargedAt: clock.iso(),
  });
}
