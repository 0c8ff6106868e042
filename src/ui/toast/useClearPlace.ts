import { useEffect, useRef, useState } from 'react';
import { useWindowDimensions } from 'react-native';
import { useLayers } from '../overlay/layers';
import { clearTop, type Span } from './clearTop';
import { keptClear } from './keptClear';

/** People scroll, and buttons come up, while a notice is there. */
const LOOK_AGAIN_MS = 400;

/**
 * How far from the window's top a column of notices goes when it would lie over what people need; "home"
 * while it stays where it is. `isInTheWay` when there is no such place, and `isBrief` when smaller notices
 * may find one beside what people read. With a change that somebody counts out, they lie over the next sum sooner
 * than over a button: that tells it, too.
 */
export function useClearPlace(
  height: number,
  width: number,
  home: number,
  { top, bottom }: Span,
  hasChange = false,
) {
  const [place, setPlace] = useState<number | 'home'>('home');
  const [isInTheWay, setInTheWay] = useState(false);
  const [isBrief, setBrief] = useState(false);
  const lastClear = useRef<{ place: number; front: string } | null>(null);
  const { width: windowWidth } = useWindowDimensions();
  const layer = useLayers(({ layers }) => layers.findLast(({ isLeaving }) => !isLeaving)?.id);
  const page = useLayers((screen) => screen.page);
  const left = (windowWidth - width) / 2;
  useEffect(() => {
    if (height === 0) return;
    let isOver = false;
    const room = { top, bottom };
    async function look() {
      const taken = await keptClear(layer, left, left + width);
      if (isOver) return;
      // Once people have left a sheet, a menu or a page, what it kept clear is no reason to stay away.
      const front = `${page} ${layer} ${bottom}`;
      const known = lastClear.current;
      const last = known?.front === front ? known.place : null;
      // On a phone that was turned meanwhile, it may lie outside the window.
      const isInSight = last !== null && last >= top && last + height <= bottom;
      const clear = clearTop(height, isInSight ? last : home, room, taken);
      lastClear.current = clear === null || clear === home ? null : { place: clear, front };
      const readings = taken.filter(({ kind }) => kind !== 'control');
      const sum = hasChange && taken.find(({ kind }) => kind === 'sum');
      // Over all of it: half a figure is read as another one.
      const overSum = sum ? Math.max(top, sum.bottom - height) : null;
      const next = clear ?? overSum ?? clearTop(height, home, room, readings);
      setPlace(next === null || next === home ? 'home' : next);
      setInTheWay(clear === null);
      // For as long as there are notices, or they would grow again where they have just found room.
      if (clear === null && readings.length > 0) setBrief(true);
    }
    void look();
    const timer = setInterval(look, LOOK_AGAIN_MS);
    return () => {
      isOver = true;
      clearInterval(timer);
    };
  }, [height, width, left, home, top, bottom, hasChange, page, layer]);
  return { place, isInTheWay, isBrief };
}
