import { useEffect, useRef } from 'react';
import type { ScrollView } from 'react-native';

/** A mouse has one wheel: over such a row it scrolls sideways, and at the row's end the page again. */
export function useSidewaysScroll() {
  const scrollView = useRef<ScrollView>(null);
  useEffect(() => {
    const node: HTMLElement | undefined = scrollView.current?.getScrollableNode();
    if (!node) return;
    const onWheel = (event: WheelEvent) => {
      if (event.ctrlKey || Math.abs(event.deltaX) >= Math.abs(event.deltaY)) return;
      const before = node.scrollLeft;
      node.scrollLeft += event.deltaY;
      if (node.scrollLeft !== before) event.preventDefault();
    };
    node.addEventListener('wheel', onWheel, { passive: false });
    return () => node.removeEventListener('wheel', onWheel);
  }, []);
  return scrollView;
}
