import { useLayoutEffect, useRef } from 'react';
import type { ScrollView, View } from 'react-native';
import { placeOf } from '@/ui/layout/placeOf';

/**
 * Scrolls a list to its active item when another one becomes active out of sight: before the list is
 * seen, or its items would move under a finger.
 */
export function useActiveInSight(activeId: string | undefined) {
  const scrollView = useRef<ScrollView>(null);
  const content = useRef<View>(null);
  const active = useRef<View>(null);

  function reveal() {
    const list = placeOf(scrollView.current?.getNativeScrollRef() ?? null);
    const item = placeOf(active.current);
    if (list.height === 0 || item.height === 0) return;
    const before = item.top - list.top;
    if (before >= 0 && before + item.height <= list.height) return;
    const y = item.top - placeOf(content.current).top;
    scrollView.current?.scrollTo({ y: y - (list.height - item.height) / 2, animated: false });
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: the item is what may be out of sight
  useLayoutEffect(reveal, [activeId]);

  return {
    /** The refs of the list's whole content and of its active item. */
    content,
    active,
    list: { ref: scrollView, onLayout: reveal },
  };
}
