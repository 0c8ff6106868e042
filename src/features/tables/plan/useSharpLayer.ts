import { useRef } from 'react';
import type { View } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';
import type { FloorCamera } from './floorGeometry';

/** The ref of the layer that is zoomed. Only a browser blurs it. */
export const useSharpLayer = (_camera: SharedValue<FloorCamera>) => useRef<View>(null);
