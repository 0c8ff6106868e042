import { withoutBlanks } from '@/core/text/typedCodes';

/** As the card says it: people leave out the dashes or put blanks in their place. */
export function normalizeGiftCardCode(typed?: string | null) {
  const code = withoutBlanks(typed ?? '').toUpperCase();
  const groups = /^KOVA([\dA-F]{4})([\dA-F]{4})([\dA-F]{4})$/.exec(code.replace(/[-–—]/g, ''));
  return groups ? ['KOVA', ...groups.slice(1)].join('-') : code;
}
