import type { FlashListProps, FlashListRef } from '@shopify/flash-list';
import { type RefObject, useRef } from 'react';
import { StyleSheet } from 'react-native';

type Place = {
  /** Of the first row that nothing floats over. */
  key: string;
  isFirst: boolean;
  /** From there to where the floating part ends. */
  gap: number;
  columns: number;
};

type ListProps<Item> = FlashListProps<Item> & {
  /** What the columns were chosen for. */
  width: number;
};

/** Scrolling to the same place is told again, and not always to the same fraction. */
const SAME_PLACE = 2;

/** Rows have their heights once they were drawn, and until then those before them are where they are thought to be. */
const FRAMES_TO_SETTLE = 5;

/**
 * Other columns need another list. It goes on where the last one was; and once the columns are back, as on a
 * phone that was turned and turned back, exactly there.
 */
export function useKeptPlace<Item>(
  list: RefObject<FlashListRef<Item> | null>,
  { data, keyExtractor, numColumns: columns = 1, width, ...props }: ListProps<Item>,
) {
  const place = useRef<Place | null>(null);
  /** The columns of the list that is where it should be. */
  const settled = useRef<number | null>(null);
  /** Where it was put, and not scrolled to by anybody. */
  const putAt = useRef<number | null>(null);
  const keyOf = (item: Item, index: number) => keyExtractor?.(item, index) ?? String(index);
  const floating = Number(StyleSheet.flatten(props.contentContainerStyle)?.paddingTop ?? 0);

  const onScroll: FlashListProps<Item>['onScroll'] = (event) => {
    props.onScroll?.(event);
    const { contentOffset, layoutMeasurement } = event.nativeEvent;
    // While the window turns, a list is moved that is about to go.
    const isTurning = Math.abs(layoutMeasurement.width - width) >= 1;
    const isPut = putAt.current !== null && Math.abs(putAt.current - contentOffset.y) < SAME_PLACE;
    if (settled.current !== columns || isTurning || isPut) return;
    putAt.current = null;
    const row = list.current && firstClearRow(list.current, contentOffset.y + floating);
    const item = row && data?.[row.index];
    place.current = item
      ? { key: keyOf(item, row.index), isFirst: row.index === 0, gap: row.gap, columns }
      : null;
  };

  async function onLoad(info: { elapsedTimeInMs: number }) {
    props.onLoad?.(info);
    const last = place.current;
    const index = last ? (data?.findIndex((item, at) => keyOf(item, at) === last.key) ?? -1) : -1;
    if (last && index >= 0) {
      // What stands before the first row is still in sight then.
      const gap = last.isFirst || last.columns === columns ? last.gap : 0;
      for (let frame = 0; frame < FRAMES_TO_SETTLE; frame++) {
        scrollToRow(list.current, index, floating + gap);
        await nextFrame();
      }
      putAt.current = list.current?.getAbsoluteLastScrollOffset() ?? null;
    }
    settled.current = columns;
  }

  return { onScroll, onLoad };
}

const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve));

/** The list's own way to a row stops short of the space below the last one. */
function scrollToRow<Item>(list: FlashListRef<Item> | null, index: number, above: number) {
  const row = list?.getLayout(index);
  const offset = list && row && list.getFirstItemOffset() + row.y - above;
  if (offset != null) list?.scrollToOffset({ offset, animated: false });
}

function firstClearRow<Item>(list: FlashListRef<Item>, top: number) {
  const before = list.getFirstItemOffset();
  for (let index = Math.max(0, list.getFirstVisibleIndex()); ; index++) {
    const row = list.getLayout(index);
    if (!row) return null;
    const gap = before + row.y - top;
    if (gap >= 0) return { index, gap };
  }
}
