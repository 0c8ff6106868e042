/**
 * Tidies a typed invitation code and checks its length.
 */
const MAX_LENGTH = 10;
const MIN_LENGTH = 6;

/**
 * Blanks go before the cut, so they take up no places.
 */
export const normalizeInviteCode = (text: string) =>
  text.replace(/\s/g, '').toUpperCase().slice(0, MAX_LENGTH);

/**
 * Looks at the length alone, so it expects an already normalized code.
 */
export const isInviteCode = (code: string) =>
  code.length >= MIN_LENGTH && code.length <= MAX_LENGTH;
