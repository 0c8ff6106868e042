import { createContext, type RefObject, use, useEffect, useRef } from 'react';
import type { View } from 'react-native';
import type { Span } from './clearTop';

type Part = { view: RefObject<View | null>; layer: string | undefined };

/** The layer that something is drawn in; none for a page. */
export const LayerIdContext = createContext<string | undefined>(undefined);

const parts = new Set<Part>();

/** For a button, a question, or the field that somebody types in: notices find another place. */
export function useKeptClear(isNeeded = true) {
  const view = useRef<View>(null);
  const layer = use(LayerIdContext);
  useEffect(() => {
    if (!isNeeded) return;
    const part = { view, layer };
    parts.add(part);
    return () => void parts.delete(part);
  }, [isNeeded, layer]);
  return view;
}

/**
 * Where such parts of one layer stand, as far as they reach between `left` and `right`. On Android this
 * includes those of the pages below, which keep their size: notices then move further than they need.
 */
export async function keptClear(layer: string | undefined, left: number, right: number) {
  const inFront = [...parts].filter((part) => part.layer === layer);
  const places = await Promise.all(inFront.map(placeOf));
  return places.filter((place) => place.height > 0 && place.left < right && place.right > left);
}

const placeOf = ({ view }: Part) =>
  new Promise<Span & { left: number; right: number; height: number }>((resolve) => {
    const answer = (x: number, y: number, width: number, height: number) =>
      resolve({ left: x, right: x + width, top: y, bottom: y + height, height });
    if (view.current) view.current.measureInWindow(answer);
    else answer(0, 0, 0, 0);
  });
