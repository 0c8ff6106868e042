import { literal } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';

/**
 * Payments by gift card, by their ids, that nothing completes unless people charge that card again: it has refused
 * them, or people were told to look at its balance.
 */
const { useNotes, note } = createDeviceNotes({
  name: 'kova-left-cards',
  field: 'byPayment',
  value: literal(true),
});

export const isCardLeft = (paymentId: string): boolean =>
  useNotes.getState().byPayment[paymentId] === true;

export const leaveCard = (paymentId: string) => note(paymentId, true);
