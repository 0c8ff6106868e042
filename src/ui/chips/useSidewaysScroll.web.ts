import { useEffect, useRef } from 'react';
import type { ScrollView } from 'react-native';

/**
 * A mouse has one wheel: over such a row it scrolls sideways, and at the row's end the page again.
 * The keyboard brings the whole chip into view, where a browser is content with a part of it.
 */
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
    // A press gives focus too, and the row must not move under it.
    const onFocus = ({ target }: FocusEvent) => {
      if (!(target instanceof HTMLElement) || !target.matches(':focus-visible')) return;
      target.scrollIntoView({ block: 'nearest', inline: 'nearest' });
    };
    node.addEventListener('wheel', onWheel, { passive: false });
    node.addEventListener('focusin', onFocus);
    return () => {
      node.removeEventListener('wheel', onWheel);
      node.removeEventListener('focusin', onFocus);
    };
  }, []);
  return scrollView;
}
