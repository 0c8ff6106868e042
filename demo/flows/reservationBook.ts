/*
 * Decides whether a branch can hold a party at a given time, and lists the times of a day with the
 * room left at each. Both rest on the same count of free seats, which sets the branch's tables
 * against the parties that are there during the booking. Instants are compared as text, so they
 * must all be ISO strings in UTC of the same form.
 */
import { addDays } from '@/core/dates/calendarDate';
import { zonedWallTimeToUtcIso } from '@/core/dates/dates';
import { DAY_KEYS, type OpeningHours } from '@/domain/branches/opening-hours/openingHours';
import { Refusal } from '../engine/refusal';
import type { Service } from '../engine/service';
import type { Reservation, ReservationSettings } from '../records/reservations';
import { newReservationSettings } from '../seed/reservations';
import { type Branch, put, rowsOf, type State } from '../state';

const MINUTE_MS = 60_000;
/**
 * Only these take up seats and tables; a reservation in any other status is passed over.
 */
const LIVE: readonly Reservation['status'][] = ['PENDING', 'CONFIRMED', 'SEATED'];

/**
 * What the checks need to know, so that slotsOf can also ask about a stay that nobody has booked.
 */
type Booking = Pick<
  Reservation,
  'id' | 'tenantId' | 'locationId' | 'startAt' | 'endAt' | 'partySize' | 'tableId'
>;

/**
 * Reading can write: the first call for a branch without settings stores the new ones.
 */
export const settingsOf = ({ reservationSettings }: State, branchId: string): ReservationSettings =>
  reservationSettings.get(branchId) ?? put(reservationSettings, newReservationSettings(branchId));

export const takesReservations = (state: State, branchId: string) =>
  Boolean(state.branches.get(branchId)?.settings.reservationsEnabled);

/** The other parties that are there at some time between start and end. */
const partiesBeside = (state: State, booking: Booking) =>
  rowsOf(state.reservations, booking.tenantId).filter(
    (other) =>
      other.id !== booking.id &&
      other.locationId === booking.locationId &&
      LIVE.includes(other.status) &&
      other.startAt < booking.endAt &&
      other.endAt > booking.startAt,
  );

/**
 * Every party that overlaps the booking counts in full, with or without a table. With 10 seats, a
 * party of 4 from 12:00 to 13:00 and another of 4 from 13:00 to 14:00 leave 2 for a booking from
 * 12:30 to 13:30.
 */
function freeSeats(state: State, booking: Booking): number {
  const seats = rowsOf(state.tables, booking.tenantId)
    .filter((table) => table.locationId === booking.locationId)
    .filter(({ isActive, deletedAt }) => isActive && !deletedAt)
    .reduce((sum, table) => sum + table.seats, 0);
  const taken = partiesBeside(state, booking).reduce((sum, { partySize }) => sum + partySize, 0);
  // Tables can be switched off after seats were promised, so the difference may fall below 0.
  return Math.max(0, seats - taken);
}

const earliestStart = ({ state, clock }: Service, branchId: string): string => {
  const { reservationLeadTimeMinutes } = settingsOf(state, branchId);
  return new Date(clock.now().getTime() + reservationLeadTimeMinutes * MINUTE_MS).toISOString();
};

export const refuse = (errorCode: string | null, message: string): never => {
  throw new Refusal(409, errorCode, message);
};

/** Refuses what the branch can't hold. `isMoved`: the guests come at another time than before. */
export function checkBooking(service: Service, booking: Booking, isMoved = true): void {
  // The first check that fails decides the error code. A time that has passed is therefore
  // reported as past, although it would miss the lead time too.
  const { state, clock } = service;
  const { startAt, endAt, partySize, tableId, locationId } = booking;
  if (!takesReservations(state, locationId)) refuse(null, 'La sucursal no toma reservas.');
  if (endAt <= startAt) refuse('RESERVATION_INVALID_RANGE', 'Termina antes de empezar.');
  if (isMoved && startAt < clock.iso()) refuse('RESERVATION_PAST_DATE', 'Esa hora ya pasó.');
  // Guests who keep their time are spared this, or a booking couldn't be changed shortly before it
  // starts. Size, table and seats are checked either way.
  if (isMoved && startAt < earliestStart(service, locationId)) {
    refuse('RESERVATION_LEAD_TIME', 'Falta antelación.');
  }
  if (partySize > settingsOf(state, locationId).maxReservationPartySize) {
    refuse('RESERVATION_PARTY_TOO_LARGE', 'El grupo es muy grande.');
  }
  // partiesBeside leaves out the booking's own id, so a change to a reservation doesn't clash with
  // its stored self.
  if (tableId && partiesBeside(state, booking).some((other) => other.tableId === tableId)) {
    refuse('RESERVATION_CONFLICT', 'La mesa ya está reservada a esa hora.');
  }
  if (partySize > freeSeats(state, booking)) {
    refuse('RESERVATION_CAPACITY_EXCEEDED', 'No quedan lugares a esa hora.');
  }
}

/** The times of one day at which a party could arrive, from each opening to the last that still fits. */
export function slotsOf(service: Service, branch: Branch, date: string, partySize: number) {
  const { state } = service;
  const { id: locationId, tenantId, timeZone } = branch;
  const settings = settingsOf(state, locationId);
  const stay = settings.reservationSlotDurationMinutes * MINUTE_MS;
  const hours = branch.openingHoursJson as Partial<OpeningHours> | null;
  const weekday = DAY_KEYS[new Date(date).getUTCDay()] ?? 'sun';
  const exception = hours?.exceptions?.find((one) => one.date === date);
  // An exception replaces the weekly hours even when its list is empty, which leaves the day
  // without slots; ?? goes on only from null or undefined.
  const windows = exception?.windows ?? hours?.weekly?.[weekday] ?? [];
  if (!takesReservations(state, locationId)) return [];

  return windows.flatMap(({ open, close }) => {
    // Closing at or before the opening hour means the next day: 18:00 to 02:00 lasts 8 hours.
    const closingDay = close > open ? date : addDays(date, 1);
    const opening = Date.parse(zonedWallTimeToUtcIso(date, open, timeZone));
    const closing = Date.parse(zonedWallTimeToUtcIso(closingDay, close, timeZone));
    // Rounded down, so that the last stay ends by closing: 300 minutes with stays of 90 give 3
    // slots.
    const count = Math.floor((closing - opening) / stay);
    return Array.from({ length: count }, (_, index) => {
      const start = new Date(opening + index * stay).toISOString();
      const end = new Date(opening + (index + 1) * stay).toISOString();
      const slot = { id: '', tenantId, locationId, startAt: start, endAt: end, tableId: null };
      const remainingCapacity = freeSeats(state, { ...slot, partySize });
      // Slots that are too soon or too small are still listed, with available set to false.
      const available =
        start >= earliestStart(service, locationId) &&
        partySize <= Math.min(remainingCapacity, settings.maxReservationPartySize);
      return { start, end, available, remainingCapacity };
    });
  });
}
