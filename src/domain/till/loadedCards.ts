import { createClosingNotes } from './createClosingNotes';

/** What people have put onto gift cards. A card is charged like any other sale, and nothing ties the two together. */
const loaded = createClosingNotes({ name: 'kova-loaded-cards', field: 'loadedCards' });

export const noteLoadedCard = loaded.add;

export const loadedOntoCards = loaded.take;
