/** The least contrast at which WCAG 2 calls normal text readable (level AA). */
export const AA_NORMAL = 4.5;

const HEX_COLOR = /^#([\da-f]{2})([\da-f]{2})([\da-f]{2})$/i;

/** From 0 to 1, or null for anything but "#RRGGBB". */
export function relativeLuminance(color: string): number | null {
  const channels = HEX_COLOR.exec(color.trim())?.slice(1);
  if (!channels) return null;
  const [red = 0, green = 0, blue = 0] = channels.map(linearChannel);
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** From 1 to 21, or null when a colour can't be read. */
export function contrastRatio(colorA: string, colorB: string): number | null {
  const a = relativeLuminance(colorA);
  const b = relativeLuminance(colorB);
  if (a === null || b === null) return null;
  return (Math.max(a, b) + 0.05) / (Math.min(a, b) + 0.05);
}

/** A colour that can't be read raises no warning. */
export function meetsContrast(foreground: string, background: string, minimum = AA_NORMAL) {
  const ratio = contrastRatio(foreground, background);
  return ratio === null || ratio >= minimum;
}

function linearChannel(hex: string) {
  const value = Number.parseInt(hex, 16) / 255;
  // The threshold that WCAG 2 prints; the sRGB standard has a slightly higher one.
  return value <= 0.03928 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4;
}
