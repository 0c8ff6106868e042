import { createClosingNotes } from './createClosingNotes';

/** What guests have paid for reservations, and nobody has entered into a till or written down as a transfer. */
const apart = createClosingNotes({ name: 'kova-fees-apart', field: 'feesApart' });

export const noteFeeApart = apart.add;

export const feesApartOf = apart.take;
