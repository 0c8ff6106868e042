/*
 * Puts one gift card into the state for each situation worth showing: untouched, partly used,
 * spent, expired and voided. The codes are exported under those situations, so other code can pick
 * a card by what it needs rather than by its digits.
 */
import { idOf } from '../engine/ids';
import type { GiftCard } from '../records/giftCards';
import { put, type State } from '../state';
import { RESTAURANT } from './businesses';

/** By what is special about them. */
export const SAMPLE_CARDS = {
  full: 'KOVA-1A2B-3C4D-5E6F',
  small: 'KOVA-0F1E-2D3C-4B5A',
  spent: 'KOVA-9988-7766-5544',
  /** Its last day has passed, though the service still calls it active. */
  expired: 'KOVA-ABCD-EF01-2345',
  voided: 'KOVA-DEAD-BEEF-0001',
} as const;

export function addGiftCards(state: State): void {
  // Amounts are stored as text with two decimals, so 2_300 becomes '2300.00'. The special fields
  // are spread last and so replace the defaults, such as the ACTIVE status or the missing expiry.
  const add = (
    code: string,
    balance: number,
    initialBalance: number,
    special: Partial<GiftCard> = {},
  ) =>
    put(state.giftCards, {
      id: idOf(`gift card ${code}`),
      tenantId: RESTAURANT,
      code,
      status: 'ACTIVE',
      balance: balance.toFixed(2),
      initialBalance: initialBalance.toFixed(2),
      expiresAt: null,
      createdAt: '2025-01-04T15:20:00.000Z',
      ...special,
    });
  add(SAMPLE_CARDS.voided, 10_000, 10_000, { status: 'VOID' });
  add(SAMPLE_CARDS.expired, 12_500, 20_000, { expiresAt: '2025-07-05T03:59:59.999Z' });
  add(SAMPLE_CARDS.spent, 0, 15_000, { status: 'DEPLETED' });
  add(SAMPLE_CARDS.small, 2_300, 25_000);
  add(SAMPLE_CARDS.full, 50_000, 50_000, { expiresAt: '2035-01-05T02:59:59.999Z' });
}
