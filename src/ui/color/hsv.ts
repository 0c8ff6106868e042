/**
 * Converts between "#RRGGBB" and hue, saturation and brightness. hexToHsv scales the three bytes
 * to 0 to 1 and works from the largest and the spread; hsvToHex goes the other way and rounds to
 * bytes. Greys and black come back with hue 0, so a caller that needs the old hue must keep it.
 */
export type Hsv = {
  /** Degrees, from 0 up to 360. */
  hue: number;
  /** From 0 to 1. */
  saturation: number;
  /** The brightness, from 0 to 1. */
  value: number;
};

/** Takes a whole "#RRGGBB" colour. */
export function hexToHsv(hex: string): Hsv {
  const [red = 0, green = 0, blue = 0] = [1, 3, 5].map(
    (start) => Number.parseInt(hex.slice(start, start + 2), 16) / 255,
  );
  const value = Math.max(red, green, blue);
  const spread = value - Math.min(red, green, blue);
  const hue = spread === 0 ? 0 : sextant(red, green, blue, value, spread) * 60;
  // With red on top and more blue than green the hue is negative until 360 is added: #FF0080 gives
  // about -30, then 330.
  return { hue: (hue + 360) % 360, saturation: value === 0 ? 0 : spread / value, value };
}

function sextant(red: number, green: number, blue: number, value: number, spread: number) {
  if (value === red) return (green - blue) / spread;
  if (value === green) return (blue - red) / spread + 2;
  return (red - green) / spread + 4;
}

/** Any hue will do: it wraps around. */
export function hsvToHex({ hue, saturation, value }: Hsv): string {
  const chroma = value * saturation;
  // The remainder keeps the sign in JavaScript, hence the second one. It holds the turn below 6,
  // so it finds one of the six rows.
  const turn = (((hue % 360) + 360) % 360) / 60;
  const middle = chroma * (1 - Math.abs((turn % 2) - 1));
  const sextants = [
    [chroma, middle, 0],
    [middle, chroma, 0],
    [0, chroma, middle],
    [0, middle, chroma],
    [middle, 0, chroma],
    [chroma, 0, middle],
  ];
  const channels = sextants[Math.floor(turn)] ?? [];
  // What the saturation leaves is added to every channel. Hue 120 with both others at 0.5 has
  // chroma 0.25: the channels become 0.25, 0.5 and 0.25, which is #408040.
  return `#${channels.map((channel) => hexByte(channel + value - chroma)).join('')}`;
}

const hexByte = (channel: number) =>
  Math.round(channel * 255)
    .toString(16)
    .padStart(2, '0')
    .toUpperCase();
