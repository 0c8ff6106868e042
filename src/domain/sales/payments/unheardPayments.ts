import { omit } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import { paymentDto } from './types';

/**
 * Payments of accounts that had no answer, by the id of the account, or of its part. Where the request was lost,
 * nobody but this device knows that the guest may have paid: the next person would ask for the money again.
 */
const { useNotes, note } = createDeviceNotes({
  name: 'kova-unheard-payments',
  field: 'byAccount',
  value: omit(paymentDto, ['giftCardCode']),
});

export const unheardPaymentOf = (accountId: string) => useNotes.getState().byAccount[accountId];

export const noteUnheardPayment = note;
