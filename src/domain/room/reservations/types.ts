import type { ServerAmount } from '@/domain/orders/types';

export type ReservationStatus = 'PENDING' | 'CONFIRMED' | 'SEATED' | 'CANCELLED' | 'NO_SHOW';

export type ReservationChannel = 'POS' | 'WEB' | 'PHONE' | 'WALK_IN';

export type Reservation = {
  id: string;
  customerName: string;
  customerPhone: string | null;
  partySize: number;
  startAt: string;
  endAt: string;
  status: ReservationStatus;
  tableId: string | null;
  notes: string | null;
  channel: ReservationChannel;
  /** What this reservation asks for before it can be confirmed. */
  depositAmount: ServerAmount | null;
  depositChargedAt: string | null;
  /** What the guest owes for not having come. */
  noShowFeeAmount: ServerAmount | null;
  noShowFeeChargedAt: string | null;
};

/** A time at which a party may arrive. */
export type ReservationSlot = {
  start: string;
  end: string;
  available: boolean;
  /** Places still free, also where nobody may reserve any more. */
  remainingCapacity: number;
};

export type ReservationAvailability = {
  slots: ReservationSlot[];
  /** Of the branch. */
  timeZone?: string;
};

/** How the active branch takes reservations. */
export type ReservationSettings = {
  locationId: string;
  /** Without it the branch takes neither reservations nor people who wait. */
  reservationsEnabled: boolean;
  waitlistEnabled: boolean;
  /** How long before its start a reservation must be made. */
  reservationLeadTimeMinutes: number;
  reservationSlotDurationMinutes: number;
  maxReservationPartySize: number;
  reservationDepositRequired: boolean;
  reservationDepositAmount: ServerAmount | null;
  reservationNoShowFeeAmount: ServerAmount | null;
  /** Until so many hours before the start, cancelling is free. */
  reservationCancellationWindowHours: number;
};
