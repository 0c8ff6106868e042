/**
 * Holds the colour choices for a card and derives readable text colours from a background.
 * Backgrounds must be written as `#` and six hex digits, because the channels are cut out at fixed
 * places.
 */
export type GiftCardPalette = { id: string; label: string; bg: string; accent: string };

const NIGHT: GiftCardPalette = { id: 'noche', label: 'Noche', bg: '#101319', accent: '#F5C451' };

export const CARD_PALETTES: readonly GiftCardPalette[] = [
  NIGHT,
  { id: 'vino', label: 'Vino', bg: '#5B1220', accent: '#F0C9A0' },
  { id: 'bosque', label: 'Bosque', bg: '#123528', accent: '#8FD9A8' },
  { id: 'arena', label: 'Arena', bg: '#EDE4D3', accent: '#8A5A2B' },
  { id: 'oceano', label: 'Océano', bg: '#0E2E4A', accent: '#7FD1E8' },
];

export const DEFAULT_PALETTE_ID = NIGHT.id;

/**
 * An unknown id falls back to the default palette.
 */
export const paletteById = (id: string) => CARD_PALETTES.find((one) => one.id === id) ?? NIGHT;

const INK = '#101319';
const WHITE = '#FFFFFF';

/** By brightness as the eye weighs it, which suits large letters on a coloured card. */
export function readableTextOn(background: string): typeof INK | typeof WHITE {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map((start) =>
    Number.parseInt(background.slice(start, start + 2), 16),
  );
  // Arena's #EDE4D3 gives about 0.90 and gets ink; Vino's #5B1220 gives about 0.14 and gets white.
  const luma = (0.2126 * red + 0.7152 * green + 0.0722 * blue) / 255;
  return luma > 0.55 ? INK : WHITE;
}

export const fadedTextOn = (background: string) =>
  readableTextOn(background) === WHITE ? 'rgba(255,255,255,0.62)' : 'rgba(16,19,25,0.62)';
