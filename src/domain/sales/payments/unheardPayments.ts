import { type Infer, omit, type } from 'superstruct';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import { maybe } from '@/core/device/storedShapes';
import { isTurnedAway, mayBeDone } from '@/core/errors/failedWrite';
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

/** The device knows of a payment before its request leaves, until somebody has heard what came of it. */
export async function keepUntilHeard<Answer>(
  accountId: string,
  payment: UnheardPayment,
  pay: () => Promise<Answer>,
): Promise<Answer> {
  const earlier = unheardPaymentOf(accountId) ?? null;
  await noteFirst(accountId, payment);
  try {
    const answer = await pay();
    note(accountId, null);
    return answer;
  } catch (error) {
    // A server that turns this one away says nothing of an earlier one.
    if (!mayBeDone(error)) note(accountId, isTurnedAway(error) ? earlier : null);
    throw error;
  }
}
