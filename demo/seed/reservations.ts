/*
 * Fills the reservation book and the waiting list of the Centro branch. `bookOf` binds a service
 * and returns the function with which `addReservations` and `bookTheEvening` write each booking.
 * Days and times are given as on a clock in Santiago and stored in UTC, relative to the service's
 * clock, so the samples stay current whenever it starts.
 */
import { addDays } from '@/core/dates/calendarDate';
import { isoDateInTz, zonedWallTimeToUtcIso } from '@/core/dates/dates';
import { idOf } from '../engine/ids';
import type { Service } from '../engine/service';
import type { Reservation, ReservationSettings } from '../records/reservations';
import { put } from '../state';
import { BRANCHES, RESTAURANT } from './businesses';
import { tableId } from './floor';

const ZONE = 'America/Santiago';
/**
 * Ninety minutes, the same length as `reservationSlotDurationMinutes` below; change both together.
 */
const STAY_MS = 90 * 60_000;

/**
 * Built from the name alone: two bookings under one name would share an id, so the sample names
 * have to differ.
 */
export const reservationId = (customerName: string) => idOf(`reservation ${customerName}`);

/**
 * The id of the settings is that of the branch, so a branch has one set of them. Amounts are texts
 * with two decimals.
 */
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

/** Puts one into the book, some days after that on which the service starts. */
export const bookOf =
  ({ state, clock }: Service) =>
  (
    day: number,
    time: string,
    customerName: string,
    partySize: number,
    special: Partial<Reservation> = {},
  ) => {
    // The date has to be taken in the restaurant's zone: late in the evening in Santiago it is
    // already tomorrow in UTC, and all bookings would slip by a day.
    const today = isoDateInTz(clock.now(), ZONE);
    // The day is added to the calendar date before the conversion to UTC, so 20:30 stays 20:30 on
    // the wall even if the clocks change in between.
    const startAt = zonedWallTimeToUtcIso(addDays(today, day), time, ZONE);
    // A booking at 13:00 ends at 14:30. `special` comes last and may replace any of these
    // defaults, even `startAt`; `endAt` would then still follow from the time passed in.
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

/** Lunch and dinner of today, and what is left of the evening before. */
export function addReservations(service: Service): void {
  const add = bookOf(service);
  // Day -1 is yesterday. This party is still marked as seated at table 3.
  add(-1, '20:30', 'Isabel Contreras', 4, { status: 'SEATED', tableId: tableId('3') });
  add(-1, '21:00', 'Andrés Molina', 2, { status: 'NO_SHOW', noShowFeeAmount: '10000.00' });
  add(0, '13:00', 'Valentina Herrera', 4, { tableId: tableId('1') });
  add(0, '13:30', 'Cumpleaños de Martina Sepúlveda', 10, {
    status: 'PENDING',
    channel: 'WEB',
    depositAmount: '30000.00',
    notes: 'Traen torta. Una silla de bebé.',
  });
  // An explicit null takes away the default phone, which leaving the field out would not do.
  add(0, '14:00', 'Joaquín Paillalef', 2, { status: 'PENDING', customerPhone: null });
  add(0, '14:00', 'Sofía Valdés', 3, { status: 'CANCELLED', channel: 'WEB' });
  add(0, '20:00', 'Ricardo Bustos', 2, { tableId: tableId('T1'), channel: 'WEB' });
  add(0, '20:30', 'Familia Quilodrán', 6);
  add(0, '21:30', 'Macarena Ortiz', 4, { status: 'PENDING', channel: 'POS' });
  // The only booking for tomorrow, and the only one whose deposit is already charged.
  add(1, '13:30', 'Oficina Notarial Lastarria', 8, {
    depositAmount: '24000.00',
    depositChargedAt: service.clock.iso(),
  });
}

const FIRST_NAMES = ['Camila', 'Matías', 'Antonia', 'Benjamín', 'Josefa', 'Vicente', 'Florencia'];
const LAST_NAMES = ['Soto', 'Muñoz', 'Rojas', 'Fuentes', 'Araya'];
const DINNER_TIMES = ['19:00', '19:30', '20:00', '20:30', '21:00', '21:30', '22:00'];

/** With those of `addReservations` forty parties come today, most of them in the evening. */
export function bookTheEvening(service: Service): void {
  const add = bookOf(service);
  // Last names form the outer loop: the first seven are all Soto, then seven Muñoz, and so on, 35
  // different names in all.
  const names = LAST_NAMES.flatMap((last) => FIRST_NAMES.map((first) => `${first} ${last}`));
  // Of the seven bookings that `addReservations` makes for today one is cancelled; the other six
  // and these 34 make the forty. A change in either place changes that sum.
  names.slice(0, 34).forEach((name, index) => {
    // The remainders spread the variety without chance, so each start gives the same evening.
    // Index 15, Matías Rojas, gets 15 % 7 = 1, hence 19:30, a party of 3, PENDING and WEB. The
    // first six times receive five parties each, 22:00 four.
    add(0, DINNER_TIMES[index % DINNER_TIMES.length] ?? '', name, 2 + (index % 2), {
      status: index % 5 === 0 ? 'PENDING' : 'CONFIRMED',
      channel: index % 3 === 0 ? 'WEB' : 'PHONE',
    });
  });
}

/** Who came without a reservation, and how many minutes ago. */
const AT_THE_DOOR: [name: string, partySize: number, minutes: number, notes?: string][] = [
  ['Rodrigo Espinoza', 4, 42, 'Con coche de guagua, mejor cerca de la entrada'],
  ['Carolina Vera', 2, 25],
  ['María Fernanda de los Ángeles Valdivieso Undurraga Larraín', 6, 12],
  ['Tomás', 1, 3],
];

export function addQueue({ state, clock }: Service): void {
  // The position follows the order of the list, so whoever has waited longest has to stand first
  // there. Notes left out become null through the default, and every second party has no phone.
  AT_THE_DOOR.forEach(([customerName, partySize, minutes, notes = null], index) => {
    put(state.waitlist, {
      id: idOf(`waiting ${customerName}`),
      tenantId: RESTAURANT,
      locationId: BRANCHES.center,
      position: index + 1,
      customerName,
      partySize,
      customerPhone: index % 2 === 0 ? '+56 9 8123 4500' : null,
      notes,
      status: 'WAITING',
      createdAt: new Date(clock.now().getTime() - minutes * 60_000).toISOString(),
      notifiedAt: null,
    });
  });
}
