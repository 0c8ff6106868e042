import { meetsContrast } from '@/core/text/contrast';
import { colors } from '../tokens';

/** How much of the colour lies behind the letters. */
export const DISC_STRENGTH = 0.13;
const STEPS = 10;

/** A name's colour, with as much white in it as letters need on their own tint. People choose dark ones, too. */
export function initialColor(color: string) {
  const disc = mixed(colors.surfaceAlt, color, DISC_STRENGTH);
  for (let step = 0; step < STEPS; step += 1) {
    const letters = mixed(color, colors.text, step / STEPS);
    if (meetsContrast(letters, disc)) return letters;
  }
  return colors.text;
}

/** Both are "#RRGGBB" texts. */
function mixed(color: string, other: string, share: number) {
  if (share === 0) return color;
  const channels = [1, 3, 5].map((start) => {
    const [one = 0, two = 0] = [color, other].map((hex) =>
      Number.parseInt(hex.slice(start, start + 2), 16),
    );
    return Math.round(one + (two - one) * share)
      .toString(16)
      .padStart(2, '0');
  });
  return `#${channels.join('')}`;
}
