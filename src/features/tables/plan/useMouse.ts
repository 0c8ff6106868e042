import { useRef } from 'react';
import type { View } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';
import type { FloorPosition } from './floorGeometry';

/** The ref of the floor. Only a browser tells of wheels and clicks. */
export const useMouse = (
  _isGrabbed: SharedValue<boolean>,
  _zoomAt: (factor: number, at: FloorPosition) => void,
) => useRef<View>(null);
