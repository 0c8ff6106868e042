import type { ReservationSlot } from './types';

type SlotState = 'disponible' | 'pasado' | 'fuera-de-plazo' | 'lleno';

/** Why a party can't have a slot; `now` in milliseconds since the epoch. */
export function estadoSlot(slot: ReservationSlot, partySize: number, now: number): SlotState {
  if (slot.available) return 'disponible';
  if (Date.parse(slot.start) <= now) return 'pasado';
  // There is room, but it is too late to ask for it.
  return slot.remainingCapacity >= partySize ? 'fuera-de-plazo' : 'lleno';
}

export function resumenDisponibilidad(slots: readonly ReservationSlot[]) {
  const free = slots.filter(({ available }) => available);
  const [first = null] = free
    .map(({ start }) => start)
    .filter((start) => !Number.isNaN(Date.parse(start)))
    .sort((a, b) => Date.parse(a) - Date.parse(b));
  return {
    total: slots.length,
    libres: free.length,
    primerLibre: first,
    lugaresLibres: free.reduce((sum, { remainingCapacity }) => sum + remainingCapacity, 0),
  };
}

/** A whole party of at least one. A branch without a maximum, or with a senseless one, has no limit. */
export function clampPartySize(partySize: number, maximum?: number): number {
  const limit = maximum && maximum >= 1 ? maximum : Number.POSITIVE_INFINITY;
  return Math.floor(Math.min(Math.max(partySize, 1), limit));
}
