import { useEffect, useRef } from 'react';
import type { View } from 'react-native';

/**
 * A reused row keeps its place in the page, by which a browser moves the focus: Tab would jump about,
 * and leave the list long before its end. Here it goes by what is seen.
 */
export function useVisualFocusOrder() {
  const frame = useRef<View>(null);
  useEffect(() => {
    const element = frame.current as unknown as HTMLElement;
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.key !== 'Tab' || !(event.target instanceof HTMLElement)) return;
      const stops = [...element.querySelectorAll<HTMLElement>('[tabindex="0"]')];
      const seen = stops
        .map((stop) => ({ stop, place: placeOf(stop, element) }))
        .sort((a, b) => a.place.top - b.place.top || a.place.left - b.place.left)
        .map(({ stop }) => stop);
      const next = seen[seen.indexOf(event.target) + (event.shiftKey ? -1 : 1)];
      if (next) event.preventDefault();
      // From the outermost one in the page the browser itself goes on to what lies beside the list.
      const outermost = event.shiftKey ? stops[0] : stops.at(-1);
      (next ?? outermost)?.focus({ preventScroll: !next });
    };
    element.addEventListener('keydown', onKeyDown);
    return () => element.removeEventListener('keydown', onKeyDown);
  }, []);
  return frame;
}

/** What a row scrolls sideways out of sight still belongs to the row, in the order of the page. */
function placeOf(stop: HTMLElement, frame: HTMLElement) {
  let box: HTMLElement | null = stop.parentElement;
  while (box && box !== frame && !scrollsSideways(box)) box = box.parentElement;
  return (box && box !== frame ? box : stop).getBoundingClientRect();
}

const scrollsSideways = (box: HTMLElement) =>
  box.scrollWidth > box.clientWidth && getComputedStyle(box).overflowX === 'auto';
