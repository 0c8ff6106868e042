import { steadyNow } from '@/core/dates/deviceClock';
import type { GiftCard } from './giftCard';
import { fetchGiftCardBalance } from './giftCardQueries';
import { normalizeGiftCardCode } from './normalizeGiftCardCode';

/** Later on, others may have paid with it. */
const GOOD_FOR_MS = 10_000;

const readings = new Map<string, { since: number; reading: Promise<GiftCard> }>();

/** Reads a card while its order is still being made, or its guest would wait for one after the other. */
export function readCardEarly(code: string) {
  const reading = fetchGiftCardBalance(code);
  // Whoever needs the answer hears of it.
  reading.catch(() => undefined);
  readings.set(normalizeGiftCardCode(code), { since: steadyNow(), reading });
}

/** For one payment: the next one finds less on the card. */
export function takeEarlyReading(code: string): Promise<GiftCard> | null {
  const key = normalizeGiftCardCode(code);
  const early = readings.get(key);
  readings.delete(key);
  return early && steadyNow() - early.since < GOOD_FOR_MS ? early.reading : null;
}
