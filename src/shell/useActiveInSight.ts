import { useEffect, useRef } from 'react';
import type {
  LayoutChangeEvent,
  NativeScrollEvent,
  NativeSyntheticEvent,
  ScrollView,
  View,
} from 'react-native';

/** Scrolls a list to its active item when another one becomes active out of sight. */
export function useActiveInSight(activeId: string | undefined) {
  const scrollView = useRef<ScrollView>(null);
  const content = useRef<View>(null);
  const active = useRef<View>(null);
  const sight = useRef({ top: 0, height: 0 });

  function reveal() {
    const { top, height } = sight.current;
    if (!content.current || height === 0) return;
    active.current?.measureLayout(content.current, (_x, y, _width, itemHeight) => {
      if (y >= top && y + itemHeight <= top + height) return;
      scrollView.current?.scrollTo({ y: y - (height - itemHeight) / 2, animated: false });
    });
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: the item is what may be out of sight
  useEffect(reveal, [activeId]);

  return {
    /** The refs of the list's whole content and of its active item. */
    content,
    active,
    list: {
      ref: scrollView,
      scrollEventThrottle: 100,
      onScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
        sight.current.top = nativeEvent.contentOffset.y;
      },
      onLayout({ nativeEvent }: LayoutChangeEvent) {
        sight.current.height = nativeEvent.layout.height;
        reveal();
      },
    },
  };
}
