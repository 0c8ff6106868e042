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
 * What every printer can print, whatever its code page: "Ñuñoa" becomes "Nunoa", emoji disappear. So
 * do control characters, by which a name typed in the web store could open the cash drawer.
 */
export const foldToAscii = (text: string) =>
  text.normalize('NFD').replace(/[^\t\n\r -~]/g, (character) => SUBSTITUTES[character] ?? '');
