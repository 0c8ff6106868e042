import { createCashNotes } from '@/domain/open-till/cashNotes';
import { useSessionStore } from '@/domain/open-till/sessionStore';

/**
 * What people have put onto gift cards here, by the till that should have got the money. A card is charged like any
 * other sale, and nothing ties the two together.
 */
const loaded = createCashNotes({ name: 'kova-loaded-cards', field: 'loadedCards' });

/** While none is open. */
const NEXT_TILL = 'next till';

export const noteLoadedCard = (amount: number) =>
  loaded.add(useSessionStore.getState().activeSession?.id ?? NEXT_TILL, amount);

/** For the notes of a till that is being closed, which also gets what has waited for the next one. */
export function loadedOntoCards(tillId: string) {
  const waiting = loaded.cashOf(NEXT_TILL);
  if (waiting > 0) {
    loaded.add(tillId, waiting);
    loaded.add(NEXT_TILL, -waiting);
  }
  return loaded.cashOf(tillId);
}
