import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { sharedRecord } from '@/core/session/sharedRecord';
import { readSentCarts } from './readSentCarts';
import type { SaleProgress } from './saleProgress';

export type SentCart = {
  /** The commit id under which it was sent. */
  cartId: string;
  tenantId: string | null;
  lines: { localId: string; quantity: number }[];
};

/** What was sent for an open order, while it is perhaps there without anybody having heard of that. */
export type SentRound = SentCart & { orderId: string };

export type SentCarts = {
  /** The cart that is being sold, then what it was sent as before it changed, the latest first. */
  carts: readonly SaleProgress[];
  rounds: readonly SentRound[];
};

const RECORD = { name: 'kova-sent-carts', version: 0 } as const;

const record = sharedRecord(readSentCarts);

/**
 * What this device has sent of the carts that are under way. It is written before each request that
 * sells or pays, and outlives the app: whoever comes back to a cart goes on with what it was, whatever
 * has been added, whichever tender is chosen next, on whichever till.
 */
export const useSentCarts = create<SentCarts>()(
  persist((): SentCarts => ({ carts: [], rounds: [] }), {
    ...RECORD,
    storage: record,
    partialize: ({ carts, rounds }) => ({ carts: carts.map(withoutCodes), rounds }),
  }),
);

/** Takes up what another window of the app has sent. */
export const followSentCarts = () =>
  record.follow(RECORD.name, (sent) => useSentCarts.setState(sent));

/** Whether something that was sent for the order may be there without anybody having heard of that. */
export const isRoundUnheard = (orderId: string) =>
  useSentCarts.getState().rounds.some((round) => round.orderId === orderId);

export const forgetRounds = (isOver: (round: SentRound) => boolean) =>
  useSentCarts.setState(({ rounds }) => ({ rounds: rounds.filter((round) => !isOver(round)) }));

/** The code of a gift card is as good as its money, and other apps may read what the device holds. */
const withoutCodes = ({ payment, parts, ...sale }: SaleProgress): SaleProgress => ({
  ...sale,
  payment: payment && withoutCode(payment),
  parts: parts.map(({ sent, ...part }) => ({
    ...withoutCode(part),
    ...(sent && { sent: withoutCode(sent) }),
  })),
});

const withoutCode = <Payment extends { giftCardCode?: string }>({
  giftCardCode: _code,
  ...payment
}: Payment) => payment;
