import { useEffect, useState } from 'react';
import { useWindowDimensions } from 'react-native';
import { useLayers } from '../overlay/layers';
import { clearTop, type Span } from './clearTop';
import { keptClear } from './keptClear';

/** People scroll, and buttons come up, while a notice is there. */
const LOOK_AGAIN_MS = 400;

/**
 * How far from the window's top a column of notices goes when it would lie over what people need; null
 * while it stays where it is.
 */
export function useClearPlace(height: number, width: number, home: number, room: Span) {
  const [moved, setMoved] = useState<number | null>(null);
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
      setMoved((now) => {
        const place = clearTop(height, now ?? home, { top, bottom }, taken);
        return place === home ? null : place;
      });
    }
    void look();
    const timer = setInterval(look, LOOK_AGAIN_MS);
    return () => {
      isOver = true;
      clearInterval(timer);
    };
  }, [height, width, left, home, top, bottom, layer]);
  return moved;
}
