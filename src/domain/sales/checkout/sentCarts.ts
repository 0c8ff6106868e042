import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { persistedRecord } from '@/core/session/persistStorage';

export type SentCart = {
  /** The commit id under which it was sent. */
  cartId: string;
  tenantId: string | null;
  lines: { localId: string; quantity: number }[];
};

type SentCarts = { carts: SentCart[] };

/**
 * What the cart was sent as, the latest first. It outlives a crash: otherwise a cart that is changed
 * after the restart would be sold beside the order that it was before.
 */
export const useSentCarts = create<SentCarts>()(
  persist((): SentCarts => ({ carts: [] }), {
    name: 'kova-sent-carts',
    version: 0,
    storage: persistedRecord('local', readSentCarts),
  }),
);

function readSentCarts(stored: unknown): SentCarts | null {
  const { carts } = (stored ?? {}) as Partial<SentCarts>;
  return Array.isArray(carts) && carts.every(isSentCart) ? { carts } : null;
}

function isSentCart(value: unknown): value is SentCart {
  const { cartId, tenantId, lines } = (value ?? {}) as Partial<SentCart>;
  return (
    typeof cartId === 'string' &&
    (tenantId === null || typeof tenantId === 'string') &&
    Array.isArray(lines) &&
    lines.every((line) => typeof line?.localId === 'string' && typeof line.quantity === 'number')
  );
}
