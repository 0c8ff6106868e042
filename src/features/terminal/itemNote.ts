/** Of one line of the cart, in characters. */
export const ITEM_NOTE_MAX_LENGTH = 120;
