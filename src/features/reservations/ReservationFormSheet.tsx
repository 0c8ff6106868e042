import type { Reservation } from '@/domain/room/reservations/types';
import { lateCode } from '@/platform/screenCode/lateCode';
import { LateSheet } from '@/ui';

export type ReservationFormSheetProps = {
  /** Edits this one instead of making a new one. */
  reservation?: Reservation;
  defaultStartAt?: string;
  /** Of a free slot: its start is offered, too, whatever the clock shows then. */
  defaultEndAt?: string;
  defaultTableId?: string;
  defaultTableLabel?: string;
  /** Beside the branch's own limit; 0 for none. */
  maxPartySize?: number;
  onSuccess: () => void;
  onClose: () => void;
};

const code = lateCode(async () => (await import('./form/ReservationForm')).ReservationForm);

/** Draw it while it is open. */
export const ReservationFormSheet = (props: ReservationFormSheetProps) => (
  <LateSheet code={code} {...props} />
);
