import { formatCLP, toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import type { GiftCard } from './giftCard';
import { fetchGiftCardBalance, fetchNewestCards } from './giftCardQueries';

/*
 * Browsers and phones may send a request again by themselves when its line breaks, and the server then
 * issues or reloads a card twice. The app can't prevent that: it looks afterwards, and tells people.
 */

/** A repeated request comes at once. The next customer's card takes longer, even at another till. */
const REPEATED_WITHIN_MS = 5000;

/** Cards that people here know of, however alike: a family may buy several. */
const known = new Set<string>();

export const isKnownCard = (code: string) => known.has(code);
export const noteKnownCard = (code: string) => void known.add(code);

export async function tellOfTwinCard(code: string): Promise<void> {
  noteKnownCard(code);
  const cards = await fetchNewestCards();
  const issued = cards.find((card) => card.code === code);
  const twin = issued && cards.find((card) => !isKnownCard(card.code) && isTwin(card, issued));
  if (!twin) return;
  addToast({
    title: 'Parece que se emitieron dos tarjetas',
    description: `La conexión falló y se envió de nuevo. Si nadie más emitió la ${twin.code}, de ${formatCLP(twin.initialBalance)}, anulala.`,
    color: 'warning',
    timeout: 0,
  });
}

const isTwin = (card: GiftCard, issued: GiftCard) =>
  toDecimal(card.initialBalance).equals(issued.initialBalance) &&
  card.expiresAt === issued.expiresAt &&
  Math.abs(Date.parse(card.createdAt) - Date.parse(issued.createdAt)) <= REPEATED_WITHIN_MS;

/** `before` is the card as people saw it when they loaded it. */
export async function tellOfDoubledReload(before: GiftCard, amount: number): Promise<void> {
  const { balance } = await fetchGiftCardBalance(before.code);
  const loaded = toDecimal(balance).minus(before.balance);
  if (!loaded.equals(2 * amount)) return;
  addToast({
    title: 'Parece que se recargó dos veces',
    description: `El saldo pasó de ${formatCLP(before.balance)} a ${formatCLP(balance)}. Si nadie más la recargó, anulala y emití otra de ${formatCLP(toDecimal(before.balance).plus(amount))}.`,
    color: 'warning',
    timeout: 0,
  });
}
