import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { sharedRecord } from '@/core/device/sharedRecord';
import { readSentCarts } from './readSentCarts';
import type { SaleProgress, SentCarts, SentRound } from './types';

const RECORD = { name: 'kova-sent-carts', version: 0 } as const;

const record = sharedRecord(readSentCarts);

/**
 * What this device has sent of the carts that are under way. It is written before each request that
 * sells or pays, and outlives the app: whoever comes back to a cart goes on with what it was, whatever
 * has been added, whichever tender is chosen next, on whichever till.
 */
export const useSentCarts = create<SentCarts>()(
  persist((): SentCarts => ({ carts: [], rounds: [], givenUp: [] }), {
    ...RECORD,
    storage: record,
    partialize: ({ carts, rounds, givenUp }) => ({
      carts: carts.map(withoutCodes),
      rounds,
      givenUp: givenUp.map(withoutCodes),
    }),
  }),
);

record.readLate(RECORD.name, (earlier) =>
  useSentCarts.setState(({ carts, rounds, givenUp }) => ({
    carts: [...earlier.carts, ...carts],
    rounds: [...earlier.rounds, ...rounds],
    givenUp: [...earlier.givenUp, ...givenUp],
  })),
);

/** Takes up what another window of the app has sent. */
export const followSentCarts = () =>
  record.follow(RECORD.name, (sent) => useSentCarts.setState(sent));

/** Whether a round was sent for the order and had no answer: the server may have it. */
export const isRoundUnanswered = (orderId: string) =>
  useSentCarts.getState().rounds.some((round) => round.orderId === orderId);

/** When the first of those was sent. Missing where an earlier version has sent one, and didn't note it. */
export function roundSentAt(orderId: string): string | undefined {
  const rounds = useSentCarts.getState().rounds.filter((round) => round.orderId === orderId);
  const first = Math.min(...rounds.map(({ since = Number.NaN }) => since));
  return Number.isFinite(first) ? new Date(first).toISOString() : undefined;
}

export const forgetRounds = (isOver: (round: SentRound) => boolean) =>
  useSentCarts.setState(({ rounds }) => ({ rounds: rounds.filter((round) => !isOver(round)) }));

/** The code of a gift card is as good as its money, and other apps may read what the device holds. */
const withoutCodes = ({ payment, parts, ...sale }: SaleProgress): SaleProgress => ({
  ...sale,
  payment: payment && withoutCode(payment),
  parts: parts.map(({ sent, earlier, ...part }) => ({
    ...withoutCode(part),
    ...(sent && { sent: withoutCode(sent) }),
    ...(earlier && { earlier: withoutCode(earlier) }),
  })),
});

const withoutCode = <Payment extends { giftCardCode?: string }>({
  giftCardCode: _code,
  ...payment
}: Payment) => payment;
