export type WaitlistStatus = 'WAITING' | 'NOTIFIED' | 'SEATED' | 'CANCELLED';

/** Guests without a reservation who wait for a table. */
export type WaitlistEntry = {
  id: string;
  /** The server keeps it: whoever leaves moves those behind up. */
  position: number;
  customerName: string;
  partySize: number;
  customerPhone?: string | null;
  notes?: string | null;
  status: WaitlistStatus;
  createdAt: string;
  /** When they were told that a table is free. */
  notifiedAt?: string | null;
};

export type NewWaitlistEntry = {
  locationId: string;
  customerName: string;
  partySize: number;
  customerPhone?: string;
  notes?: string;
};
