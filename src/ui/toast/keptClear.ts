import { createContext, type RefObject, use, useEffect, useRef } from 'react';
import type { View } from 'react-native';
import type { Span } from './clearTop';

/** What people press, what they or their scanners read, and a sum that the button below it tells, too. */
type Kind = 'control' | 'reading' | 'sum';

type Part = { view: RefObject<View | null>; layer: string | undefined; kind: Kind };

/** The layer that something is drawn in; none for a page. */
export const LayerIdContext = createContext<string | undefined>(undefined);

const parts = new Set<Part>();

/**
 * For a button, a question, or the field that somebody types in: notices find another place. Where there is
 * none, they lie over a button sooner than over a code or a sum, which nobody can read with a part missing.
 */
export function useKeptClear(isNeeded = true, kind: Kind = 'control') {
  const view = useRef<View>(null);
  const layer = use(LayerIdContext);
  useEffect(() => {
    if (!isNeeded) return;
    const part = { view, layer, kind };
    parts.add(part);
    return () => void parts.delete(part);
  }, [isNeeded, layer, kind]);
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

type Place = Span & { left: number; right: number; height: number; kind: Part['kind'] };

const placeOf = ({ view, kind }: Part) =>
  new Promise<Place>((resolve) => {
    const answer = (x: number, y: number, width: number, height: number) =>
      resolve({ left: x, right: x + width, top: y, bottom: y + height, height, kind });
    if (view.current) view.current.measureInWindow(answer);
    else answer(0, 0, 0, 0);
  });
