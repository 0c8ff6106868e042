/*
 * Scrolls a row so that its active chip stands in the middle. Chips and row report their measures
 * into refs, in no fixed order, and `center` does nothing until it has all it needs. A new active
 * id, a new row size or a direct call then moves the row.
 */
import { useEffect, useRef } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { useReducedMotion } from 'react-native-reanimated';
import { filterChipOffset } from './filterChipOffset';
import { useSidewaysScroll } from './useSidewaysScroll';

export type ChipId = string | null;

type Place = { x: number; width: number };

/** Keeps the active chip of a scrolling row in its middle. */
export function useCenteredChip(activeId: ChipId, inactive: boolean) {
  const isStill = useReducedMotion();
  const scrollView = useSidewaysScroll();
  const row = useRef({ viewport: 0, content: 0 });
  // Null is a key like any other here.
  const places = useRef(new Map<ChipId, Place>());

  const center = (id: ChipId) => {
    const { viewport, content } = row.current;
    const place = places.current.get(id);
    // A size of 0 means not measured yet; a later measure tries again.
    if (!place?.width || !viewport || !content) return;
    const x = filterChipOffset(place.x, place.width, viewport, content);
    scrollView.current?.scrollTo({ x, animated: !isStill });
  };
  // While `inactive`, neither a new id nor a new size moves the row.
  const centerActive = () => {
    if (!inactive) center(activeId);
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: these are what moves the row
  useEffect(centerActive, [activeId, inactive, isStill]);

  return {
    center,
    /** Remembers where a chip stands. */
    place: (id: ChipId, place: Place) => void places.current.set(id, place),
    row: {
      ref: scrollView,
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => {
        row.current.viewport = nativeEvent.layout.width;
        centerActive();
      },
      onContentSizeChange: (width: number) => {
        row.current.content = width;
        centerActive();
      },
    },
  };
}
