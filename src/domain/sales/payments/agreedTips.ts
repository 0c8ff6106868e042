import { number } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';

/**
 * What guests who share an account have still to give as a tip. They agree to it before the first of them
 * pays, and the service only knows the tips that it has received.
 */
const { useNotes, note } = createDeviceNotes({
  name: 'kova-agreed-tips',
  field: 'byOrder',
  value: number(),
});

export const agreedTipOf = (orderId: string): number => useNotes.getState().byOrder[orderId] ?? 0;

export const noteAgreedTip = (orderId: string, left: number) =>
  note(orderId, left > 0 ? left : null);
