import type { Reservation } from '@/domain/reservations/types';

export type ReservationFormSheetProps = {
  /** Edits this one instead of making a new one. */
  reservation?: Reservation;
  defaultStartAt?: string;
  defaultEndAt?: string;
  defaultTableId?: string;
  defaultTableLabel?: string;
  /** Beside the branch's own limit; 0 for none. */
  maxPartySize?: number;
  onSuccess: () => void;
  onClose: () => void;
};

/** Keep it drawn until it is done. */
export const ReservationFormSheet = (_props: ReservationFormSheetProps) => null;
