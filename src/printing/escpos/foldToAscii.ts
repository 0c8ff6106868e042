const SUBSTITUTES: Readonly<Record<string, string>> = {
  '·': '-',
  '•': '-',
  '–': '-',
  '—': '-',
  '‘': "'",
  '’': "'",
  '“': '"',
  '”': '"',
  '…': '...',
  '\u00a0': ' ',
  // Newer phones write it into the time of day.
  '\u202f': ' ',
};

/**
 * One line of what every printer can print, whatever its code page: "Ñuñoa" becomes "Nunoa", emoji
 * disappear. So do control characters, by which a name typed in the web store could open the cash drawer,
 * or look like several lines of ours.
 */
export const foldToAscii = (text: string) =>
  text
    .normalize('NFD')
    .replace(/[\t\r\n]+/g, ' ')
    .replace(/[^ -~]/g, (character) => SUBSTITUTES[character] ?? '');
