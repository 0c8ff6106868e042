import { number } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';

const { useNotes, note } = createDeviceNotes({
  name: 'kova-refund-discounts',
  field: 'byOrder',
  value: number(),
});

/**
 * Only for `refundsAreOwedAgain`. How much of an order's discount stands for what had gone back to its guests: its
 * other dishes have cost them no less. The service makes no difference.
 */
export const useRefundDiscount = (orderId: string) =>
  useNotes(({ byOrder }) => byOrder[orderId] ?? 0);

export const noteRefundDiscount = (orderId: string, amount: number) =>
  note(orderId, (useNotes.getState().byOrder[orderId] ?? 0) + amount);
