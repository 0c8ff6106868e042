import { useEffect, useRef } from 'react';
import type { View } from 'react-native';

/**
 * A reused row keeps its place in the page, by which a browser moves the focus: Tab would jump about,
 * and leave the list long before its end. Here it goes by what is seen.
 */
export function useVisualFocusOrder(arrowKeysAmong?: string) {
  const frame = useRef<View>(null);
  useEffect(() => {
    const element = frame.current as unknown as HTMLElement;
    const isAmong = ({ id }: HTMLElement) =>
      arrowKeysAmong !== undefined && id.startsWith(arrowKeysAmong);
    const onKeyDown = (event: KeyboardEvent) => {
      if (!(event.target instanceof HTMLElement)) return;
      const isArrow = isAmong(event.target) && Object.hasOwn(ARROWS, event.key);
      if (event.key !== 'Tab' && !isArrow) return;
      const stops = [...element.querySelectorAll<HTMLElement>('[tabindex="0"]')];
      const seen = stops
        .map((stop) => ({ stop, place: placeOf(stop, element) }))
        .sort((a, b) => a.place.top - b.place.top || a.place.left - b.place.left);
      const at = seen.findIndex(({ stop }) => stop === event.target);
      if (isArrow) {
        event.preventDefault();
        const among = seen.filter(({ stop }) => isAmong(stop));
        return neighbour(among, seen[at], ARROWS[event.key])?.stop.focus();
      }
      const way = event.shiftKey ? seen.slice(0, Math.max(at, 0)).reverse() : seen.slice(at + 1);
      const leavesRows = isAmong(event.target);
      const next = way.find(({ stop }) => !leavesRows || !isAmong(stop))?.stop;
      if (next) event.preventDefault();
      // From the outermost one in the page the browser itself goes on to what lies beside the list.
      const outermost = event.shiftKey ? stops[0] : stops.at(-1);
      (next ?? outermost)?.focus({ preventScroll: !next });
    };
    element.addEventListener('keydown', onKeyDown);
    return () => element.removeEventListener('keydown', onKeyDown);
  }, [arrowKeysAmong]);
  return frame;
}

type Stop = { stop: HTMLElement; place: DOMRect };

const ARROWS: Record<string, { x: number; y: number }> = {
  ArrowUp: { x: 0, y: -1 },
  ArrowDown: { x: 0, y: 1 },
  ArrowLeft: { x: -1, y: 0 },
  ArrowRight: { x: 1, y: 0 },
};

/** The nearest one that way. */
function neighbour(
  stops: Stop[],
  from: Stop | undefined,
  way: { x: number; y: number } | undefined,
) {
  if (!from || !way) return undefined;
  const distance = ({ place }: Stop) => {
    const x = place.left - from.place.left;
    const y = place.top - from.place.top;
    const ahead = x * way.x + y * way.y;
    return ahead > 1 ? ahead + 3 * Math.abs(x * way.y + y * way.x) : Number.POSITIVE_INFINITY;
  };
  const nearest = stops.toSorted((a, b) => distance(a) - distance(b))[0];
  return nearest && Number.isFinite(distance(nearest)) ? nearest : undefined;
}

/** What a row scrolls sideways out of sight still belongs to the row, in the order of the page. */
function placeOf(stop: HTMLElement, frame: HTMLElement) {
  let box: HTMLElement | null = stop.parentElement;
  while (box && box !== frame && !scrollsSideways(box)) box = box.parentElement;
  return (box && box !== frame ? box : stop).getBoundingClientRect();
}

const scrollsSideways = (box: HTMLElement) =>
  box.scrollWidth > box.clientWidth && getComputedStyle(box).overflowX === 'auto';
