import type { ComponentProps } from 'react';
import { Pressable as NativePressable } from 'react-native';
import { followed } from './followPressed';

/** All that people press: the second of two quick taps isn't for what the first one has put in its place. */
export const Pressable = ({ onPress, ...rest }: ComponentProps<typeof NativePressable>) => (
  <NativePressable {...rest} onPress={onPress && followed(onPress)} />
);
