import { string } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';

/**
 * What this device calls its payments, by their ids on the server. The server's list of payments may leave
 * that out. Two equal parts of a sale could then stand in for one another, so the device remembers which is
 * which.
 */
const ownPayments = createDeviceNotes({
  name: 'kova-own-payments',
  field: 'offlineIds',
  value: string(),
});

export const { useNotes: useOwnPayments, note: noteOwnPayment } = ownPayments;

export const offlineIdOf = (paymentId: string): string | undefined =>
  useOwnPayments.getState().offlineIds[paymentId];
