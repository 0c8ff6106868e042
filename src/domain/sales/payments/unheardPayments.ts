import { type Infer, literal, omit, string, type } from 'superstruct';
import { useShallow } from 'zustand/react/shallow';
import { createDeviceNotes } from '@/core/device/deviceNotes';
import { maybe } from '@/core/device/storedShapes';
import { isTurnedAway, mayBeDone } from '@/core/errors/failedWrite';
import { type CreatePaymentDto, paymentDto, type Taker, taker } from './types';

const unheardPayment = type({
  ...omit(paymentDto, ['giftCardCode']).schema,
  /** Whoever pays the account next may have another till. */
  takenBy: maybe(taker),
  /** The account, also where a part of it was charged. Not of a web order, which is none yet. */
  orderId: maybe(string()),
  /** By gift card. Once the service can be asked, it knows whether that has given anything. */
  isByCard: maybe(literal(true)),
});

export type UnheardPayment = Readonly<Infer<typeof unheardPayment>>;

/** The code of a gift card is as good as its money, and other apps may read what the device holds. */
export const unheardFrom = (
  { giftCardCode, ...payment }: CreatePaymentDto,
  takenBy: Taker | null,
  orderId: string,
): UnheardPayment => ({
  ...payment,
  orderId,
  ...(takenBy && { takenBy }),
  ...(giftCardCode && { isByCard: true }),
});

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

/** Of accounts that were charged at one till. */
export const useUnheardAtTill = (tillId: string): UnheardPayment[] =>
  useNotes(
    useShallow(({ byAccount }) =>
      Object.values(byAccount).filter(({ takenBy }) => takenBy?.tillId === tillId),
    ),
  );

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
    // A server that turns this one away, or refuses its tender, says nothing of an earlier one.
    const isOther = earlier?.paymentMethodId !== payment.paymentMethodId;
    if (!mayBeDone(error)) note(accountId, isTurnedAway(error) || isOther ? earlier : null);
    throw error;
  }
}
