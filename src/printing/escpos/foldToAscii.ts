const SPELLINGS: Readonly<Record<string, string>> = {
  '·': '-',
  '•': '-',
  '‐': '-',
  '‑': '-',
  '–': '-',
  '—': '-',
  '―': '-',
  '−': '-',
  '´': "'",
  '‘': "'",
  '’': "'",
  '‚': "'",
  '‹': "'",
  '›': "'",
  '′': "'",
  '“': '"',
  '”': '"',
  '„': '"',
  '«': '"',
  '»': '"',
  '″': '"',
  '×': 'x',
  '÷': '/',
  '→': '->',
  '°': 'o',
  '№': 'Nro.',
  '€': 'EUR',
  æ: 'ae',
  Æ: 'AE',
  œ: 'oe',
  Œ: 'OE',
  ø: 'o',
  Ø: 'O',
  ß: 'ss',
  // "🚫 maní" without its sign would order the peanuts.
  '🚫': 'NO ',
  '❌': 'NO ',
};

/** Letters, numbers, currencies and signs of arithmetic: what is left without them is another dish. */
const MEANS_SOMETHING = /[\p{L}\p{N}\p{Sc}\p{Sm}]/u;

/**
 * One line of what every printer can print, whatever its code page: "Ñuñoa" becomes "Nunoa" and "1½ kg"
 * "1 1/2 kg"; emoji disappear. So do control characters, by which a name typed in the web store could
 * open the cash drawer, or look like several lines of ours.
 */
export const foldToAscii = (text: string) =>
  text
    // "No 5" reads as a refusal.
    .replace(/\b(n)[°º]/gi, '$1ro.')
    // "11/2" is no "1½", and "102" no "10²".
    .replace(/(?<=\d)(?=\p{No})/gu, ' ')
    .replace(/[\t\r\n]+/g, ' ')
    .replace(/[^ -~]/gu, (character) => SPELLINGS[character] ?? character.normalize('NFKD'))
    .replaceAll('\u2044', '/')
    .replace(/[^ -~]/gu, (character) => (MEANS_SOMETHING.test(character) ? '?' : ''));
