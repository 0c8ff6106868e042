/*
 * Waits until the reaction to the camera has been quiet for 150 ms, then switches the layer's
 * `will-change` to `auto` and, once that is drawn, takes the inline value off again. Each run of
 * the reaction restarts the one timer.
 */
import { useRef } from 'react';
import type { View } from 'react-native';
import { type SharedValue, useAnimatedReaction } from 'react-native-reanimated';
import { onceDrawn } from '@/core/timing/onceDrawn';
import type { FloorCamera } from './floorGeometry';

const REST_MS = 150;

/** Enlarges the picture of the layer while it is zoomed, and paints it anew once it rests. */
export function useSharpLayer(camera: SharedValue<FloorCamera>) {
  const layer = useRef<View>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const paint = () => {
    const element = layer.current as unknown as HTMLElement | null;
    // The timer may fire when the layer is no longer mounted.
    if (!element) return;
    element.style.willChange = 'auto';
    onceDrawn(() => element.style.removeProperty('will-change'));
  };
  useAnimatedReaction(
    () => camera.value.scale,
    () => {
      clearTimeout(timer.current);
      timer.current = setTimeout(paint, REST_MS);
    },
  );
  return layer;
}
