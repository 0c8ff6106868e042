import { z } from 'zod';
import { create } from 'zustand';
import { persist } from 'zustand/middleware';
import { persistedRecord } from '@/core/session/persistStorage';

const sentCart = z.object({
  /** The commit id under which it was sent. */
  cartId: z.string(),
  tenantId: z.string().nullable(),
  lines: z.array(z.object({ localId: z.string(), quantity: z.number() })),
});
export type SentCart = z.infer<typeof sentCart>;

const record = z.object({ carts: z.array(sentCart) });
type SentCarts = z.infer<typeof record>;

/**
 * What the cart was sent as, the latest first. It outlives a crash: otherwise a cart that is changed
 * after the restart would be sold beside the order that it was before.
 */
export const useSentCarts = create<SentCarts>()(
  persist((): SentCarts => ({ carts: [] }), {
    name: 'kova-sent-carts',
    version: 0,
    storage: persistedRecord('local', (stored) => record.safeParse(stored).data ?? null),
  }),
);
