/*
 * Names the five font faces and brings a style's weight down to the nearest one: 650 becomes 600,
 * and all below 500 becomes 400.
 */
import type { TextStyle } from 'react-native';

/** The names under which start-up registers the font files, by weight. */
export const FONT_FAMILIES = {
  400: 'Inter_400Regular',
  500: 'Inter_500Medium',
  600: 'Inter_600SemiBold',
  700: 'Inter_700Bold',
  800: 'Inter_800ExtraBold',
} as const;

export type FaceWeight = keyof typeof FONT_FAMILIES;

export function faceWeight(weight: TextStyle['fontWeight']): FaceWeight {
  if (weight === 'bold') return 700;
  // `undefined` becomes NaN, fails each comparison and ends at 400.
  const value = Number(weight);
  if (value >= 800) return 800;
  if (value >= 700) return 700;
  if (value >= 600) return 600;
  return value >= 500 ? 500 : 400;
}
