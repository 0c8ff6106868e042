import { type Infer, number, string, type } from 'superstruct';
import { apiClient } from '@/core/api/apiClient';
import { serviceNow } from '@/core/dates/serviceClock';
import { maybe, orNull } from '@/core/device/storedShapes';
import { formatCLP } from '@/core/money/money';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { forgetOnceRead, sendOnce } from '@/core/writes/sendOnce';
import type { ServerAmount } from '@/domain/orders/types';
import { isKnownCard, noteKnownCard } from './doubledCards';
import type { GiftCard } from './giftCard';
import { fetchNewestCards } from './giftCardQueries';
import { lookBefore } from './lookBefore';

export type NewGiftCard = { initialBalance: number; expiresAt?: string };

export type IssuedGiftCard = {
  code: string;
  initialBalance?: ServerAmount;
  expiresAt?: string | null;
  /**
   * When it was issued, for one that was found after a lost answer. A colleague may have issued it: only people
   * can tell.
   */
  foundOf?: string;
};

const sentCard = type({
  initialBalance: number(),
  expiresAt: maybe(string()),
  /** The latest card at that moment. */
  newestId: orNull(string()),
});

type SentCard = Infer<typeof sentCard>;

const issuing = () => `gift card of ${useCurrentUserStore.getState().user?.tenantId}`;

/** Issues a card, unless one is there that an attempt without an answer may have left behind. */
export const issueOnce = (card: NewGiftCard) =>
  sendOnce({
    target: issuing(),
    // Whoever presses again wants the card that was paid, also with another balance in the field.
    attempt: 'issue',
    doneText: `La gift card de ${formatCLP(card.initialBalance)}, que quedó sin respuesta, está en la lista. Si otra persona emitió una igual recién, revisá cuál es la de tu cliente.`,
    isUnique: true,
    kept: sentCard,
    async look() {
      const [newest] = await lookBefore(fetchNewestCards());
      return { ...card, newestId: newest?.id ?? null };
    },
    find: findIssued,
    // Whoever leaves the question open, or closes the app over it, is asked again.
    isUnsure: ({ foundOf }) => foundOf !== undefined,
    send: (patience) => apiClient.post('gift-cards', { json: card, ...patience }).json(),
    // Whoever has left the sheet over a slow answer may be at the next customer's by now.
    goOn: async (left) => ({
      ...left,
      foundOf: left.foundOf ?? new Date(serviceNow()).toISOString(),
    }),
  });

/** Somebody has told whose card it is that was found. */
export function settleFoundCard(code: string) {
  noteKnownCard(code);
  forgetOnceRead(issuing());
}

/** The first of those that are new since then: a request that the system repeats leaves a later one, too. */
async function findIssued({ initialBalance, expiresAt, newestId }: SentCard) {
  const cards = await fetchNewestCards();
  const known = cards.findIndex(({ id }) => id === newestId);
  const isLike = (card: GiftCard) =>
    Number(card.initialBalance) === initialBalance &&
    lastDay(card.expiresAt) === lastDay(expiresAt) &&
    !isKnownCard(card.code);
  const found = cards.slice(0, known < 0 ? undefined : known).findLast(isLike);
  return found ? { ...found, foundOf: found.createdAt } : null;
}

const lastDay = (expiresAt: string | null | undefined) =>
  expiresAt ? Date.parse(expiresAt) : null;
