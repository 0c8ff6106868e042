import { useEffect, useRef, useState } from 'react';
import type { LayoutRectangle } from 'react-native';
import { useSidewaysScroll } from '@/ui/chips/useSidewaysScroll';

/** Keeps the open screen's shortcut clear of the row's ends, where the others fade out. */
const CLEARANCE = 12;

/**
 * Brings the open screen's shortcut into sight, and knows at which ends there are more. The row moves no
 * further than that needs: a shortcut that was pressed has to stay under the finger.
 */
export function useDockScroll(activeKey: string | undefined) {
  const scrollView = useSidewaysScroll();
  const places = useRef(new Map<string, LayoutRectangle>());
  const sizes = useRef({ offset: 0, viewport: 0, content: 0 });
  const [hasMoreBefore, setMoreBefore] = useState(false);
  const [hasMoreAfter, setMoreAfter] = useState(false);

  function learn(news: Partial<typeof sizes.current>) {
    Object.assign(sizes.current, news);
    const { offset, viewport, content } = sizes.current;
    if (!viewport || !content) return;
    setMoreBefore(offset > CLEARANCE / 2);
    setMoreAfter(offset + viewport < content - CLEARANCE / 2);
  }

  function reveal() {
    const place = activeKey && places.current.get(activeKey);
    const { offset, viewport, content } = sizes.current;
    if (!place || !viewport || !content) return;
    const first = place.x + place.width + CLEARANCE - viewport;
    const last = place.x - CLEARANCE;
    const end = Math.max(0, content - viewport);
    const x = Math.min(end, Math.max(0, Math.min(last, Math.max(first, offset))));
    if (x === offset) return;
    scrollView.current?.scrollTo({ x, animated: false });
    learn({ offset: x });
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: another screen is what moves the row
  useEffect(reveal, [activeKey]);

  return {
    scrollView,
    hasMoreBefore,
    hasMoreAfter,
    onScroll: (offset: number) => learn({ offset }),
    onSize(news: { viewport: number } | { content: number }) {
      learn(news);
      reveal();
    },
    onPlace(key: string, place: LayoutRectangle) {
      places.current.set(key, place);
      if (key === activeKey) reveal();
    },
  };
}
