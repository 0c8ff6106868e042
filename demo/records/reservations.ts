export type Reservation = {
  id: string;
  tenantId: string;
  locationId: string;
  customerName: string;
  customerPhone: string | null;
  partySize: number;
  startAt: string;
  endAt: string;
  status: 'PENDING' | 'CONFIRMED' | 'SEATED' | 'CANCELLED' | 'NO_SHOW';
  tableId: string | null;
  notes: string | null;
  channel: 'POS' | 'WEB' | 'PHONE' | 'WALK_IN';
  depositAmount: string | null;
  depositChargedAt: string | null;
  noShowFeeAmount: string | null;
  noShowFeeChargedAt: string | null;
};

/** All but the master switch, which is among the settings of the branch. */
export type ReservationSettings = {
  /** That of the branch. */
  id: string;
  waitlistEnabled: boolean;
  reservationLeadTimeMinutes: number;
  reservationSlotDurationMinutes: number;
  maxReservationPartySize: number;
  reservationDepositRequired: boolean;
  reservationDepositAmount: string | null;
  reservationNoShowFeeAmount: string | null;
  reservationCancellationWindowHours: number;
};

/** Guests without a reservation who wait at the door. */
export type WaitlistEntry = {
  id: string;
  tenantId: string;
  locationId: string;
  position: number;
  customerName: string;
  partySize: number;
  customerPhone: string | null;
  notes: string | null;
  status: 'WAITING' | 'NOTIFIED' | 'SEATED' | 'CANCELLED';
  createdAt: string;
  notifiedAt: string | null;
};
