import { useEffect, useState } from 'react';
import { useWindowDimensions } from 'react-native';
import { useLayers } from '../overlay/layers';
import { clearTop, type Span } from './clearTop';
import { keptClear } from './keptClear';

/** People scroll, and buttons come up, while a notice is there. */
const LOOK_AGAIN_MS = 400;

/**
 * How far from the window's top a column of notices goes when it would lie over what people need; "home"
 * while it stays where it is, and "nowhere" when it does so because there is no other place.
 */
export function useClearPlace(height: number, width: number, home: number, room: Span) {
  const [place, setPlace] = useState<number | 'home' | 'nowhere'>('home');
  const { width: windowWidth } = useWindowDimensions();
  const layer = useLayers(({ layers }) => layers.findLast(({ isLeaving }) => !isLeaving)?.id);
  const left = (windowWidth - width) / 2;
  const { top, bottom } = room;
  useEffect(() => {
    if (height === 0) return;
    let isOver = false;
    async function look() {
      const taken = await keptClear(layer, left, left + width);
      if (isOver) return;
      setPlace((now) => {
        // On a phone that was turned meanwhile, it may lie outside the window.
        const isInSight = typeof now === 'number' && now >= top && now + height <= bottom;
        const preferred = isInSight ? now : home;
        const clear = clearTop(height, preferred, { top, bottom }, taken) ?? 'nowhere';
        return clear === home ? 'home' : clear;
      });
    }
    void look();
    const timer = setInterval(look, LOOK_AGAIN_MS);
    return () => {
      isOver = true;
      clearInterval(timer);
    };
  }, [height, width, left, home, top, bottom, layer]);
  return place;
}
