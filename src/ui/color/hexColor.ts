import { contrastRatio } from '@/core/text/contrast';

const HEX_COLOR = /^#[\da-f]{6}$/i;
const DARK_MARK = '#0F172A';
const LIGHT_MARK = '#FFFFFF';

/** "#RRGGBB" in capitals, or the empty text while there is no whole colour. */
export function normalizeHex(text: string) {
  const hex = text.trim();
  return HEX_COLOR.test(hex) ? hex.toUpperCase() : '';
}

/** The colour in which a mark shows best on a swatch. */
export function swatchCheckColor(hex: string) {
  const dark = contrastRatio(DARK_MARK, hex);
  const light = contrastRatio(LIGHT_MARK, hex);
  if (dark === null || light === null) return LIGHT_MARK;
  return dark >= light ? DARK_MARK : LIGHT_MARK;
}
