import { createClosingNotes } from './createClosingNotes';

/** Cash of sales that people have thrown away unsent. */
export const discardedCash = createClosingNotes({
  name: 'kova-discarded-cash',
  field: 'discardedCash',
});

/** What people have put onto gift cards. A card is charged like any other sale, and nothing ties the two together. */
export const loadedOntoCards = createClosingNotes({
  name: 'kova-loaded-cards',
  field: 'loadedCards',
  isOfToday: true,
});

/** What guests have paid for reservations, and nobody has entered into a till or written down as a transfer. */
export const feesApart = createClosingNotes({
  name: 'kova-fees-apart',
  field: 'feesApart',
  isOfToday: true,
});
