import { createCashNotes } from '@/domain/open-till/cashNotes';
import { useSessionStore } from '@/domain/open-till/sessionStore';

/**
 * What people have put onto gift cards here, by the till that should have got the money. A card is charged like any
 * other sale, and nothing ties the two together.
 */
const loaded = createCashNotes({ name: 'kova-loaded-cards', field: 'loadedCards' });

export const loadedOntoCards = loaded.cashOf;

export function noteLoadedCard(amount: number) {
  const { activeSession } = useSessionStore.getState();
  if (activeSession) loaded.add(activeSession.id, amount);
}
