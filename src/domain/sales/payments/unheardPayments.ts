import { type Infer, omit, type } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import { maybe } from '@/core/device/storedShapes';
import { paymentDto, taker } from './types';

const unheardPayment = type({
  ...omit(paymentDto, ['giftCardCode']).schema,
  /** Whoever pays the account next may have another till. */
  takenBy: maybe(taker),
});

export type UnheardPayment = Readonly<Infer<typeof unheardPayment>>;

/**
 * Payments of accounts that had no answer, by the id of the account, or of its part. Where the request was lost,
 * nobody but this device knows that the guest may have paid: the next person would ask for the money again.
 */
const { useNotes, note, noteFirst } = createDeviceNotes({
  name: 'kova-unheard-payments',
  field: 'byAccount',
  value: unheardPayment,
});

export const useUnheardPayment = (accountId: string): UnheardPayment | undefined =>
  useNotes(({ byAccount }) => byAccount[accountId]);

export const unheardPaymentOf = (accountId: string): UnheardPayment | undefined =>
  useNotes.getState().byAccount[accountId];

export const noteUnheardPayment = note;
export const notePaymentFirst = noteFirst;
