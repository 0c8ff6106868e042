import { readStored } from '@/core/device/storedShapes';
import {
  NOTHING_SENT,
  type SaleProgress,
  type SentCart,
  type SentCarts,
  saleProgress,
  sentCarts,
} from './types';

/**
 * Of a cart that can't be read in full, what it was sent as still counts: by that the server knows it.
 */
export function readSentCarts(stored: unknown): SentCarts | null {
  const sent = readStored(stored, sentCarts);
  return sent && { ...sent, carts: sent.carts.map(readSale), givenUp: sent.givenUp.map(readSale) };
}

function readSale(stored: SentCart): SaleProgress {
  const { cartId, tenantId, lines } = stored;
  const unknown = { ...NOTHING_SENT, standing: 'sent', hasSurcharge: true } as const;
  return (
    readStored({ ...unknown, ...stored }, saleProgress) ?? { ...unknown, cartId, tenantId, lines }
  );
}
