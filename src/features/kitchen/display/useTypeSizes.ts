import { useWindowDimensions } from 'react-native';
import type { Tone } from './tone';

/** Of the numbers of both kinds, and of the texts that go with them. */
export type TypeSizes = Record<Tone | 'age' | 'heading', number>;

const IN_THE_HAND = { ready: 52, preparing: 44, age: 16, heading: 16, note: 16, messageScale: 1 };
const ON_THE_COUNTER = {
  ready: 80,
  preparing: 64,
  age: 24,
  heading: 28,
  note: 16,
  messageScale: 1,
};
/** Read from five metres away. */
const ON_THE_WALL = { ready: 80, preparing: 64, age: 36, heading: 32, note: 24, messageScale: 2.5 };

export function useTypeSizes() {
  const { width } = useWindowDimensions();
  if (width < 700) return IN_THE_HAND;
  return width < 1600 ? ON_THE_COUNTER : ON_THE_WALL;
}

/** A line is that much higher than its type. */
export const LEADING = 6;

export const typeOf = (size: number) => ({ fontSize: size, lineHeight: size + LEADING });
