import { number } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import { computeReceivedAndChange } from './cashReceived';

const { useNotes, note } = createDeviceNotes({
  name: 'kova-change-given',
  field: 'byOrder',
  value: number(),
});

/** What went back to whoever paid an order last, as far as this device knows. */
export const changeGivenOf = (orderId: string): number => useNotes.getState().byOrder[orderId] ?? 0;

export const changeFrom = (cash: number, total: number): number =>
  computeReceivedAndChange(String(cash), total).change.toNumber();

/** For the receipt: the service isn't told of the cash that people hand over for an account. */
export function noteChangeGiven(orderId: string, total: number, cash: number) {
  const change = changeFrom(cash, total);
  if (change > 0 || changeGivenOf(orderId) > 0) note(orderId, change > 0 ? change : null);
}
