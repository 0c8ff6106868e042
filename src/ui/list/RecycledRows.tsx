import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import { type Ref, useEffect, useImperativeHandle, useRef, useState } from 'react';
import { ListCell } from './ListCell';
import { placeBelowTallest } from './placeBelowTallest';
import { useKeptPlace } from './useKeptPlace';

type RecycledRowsProps<Item> = FlashListProps<Item> & {
  ref?: Ref<FlashListRef<Item>>;
  /** What its columns were chosen for. */
  width: number;
};

placeBelowTallest();

/** Rows this far out of sight are drawn ahead. */
const DRAWN_AHEAD = 250;
/** Until those in sight stand, all others would only keep people waiting. */
const DRAWN_AT_FIRST = 40;
const PAUSE_MS = 200;

export function RecycledRows<Item>({ ref, width, ...props }: RecycledRowsProps<Item>) {
  const list = useRef<FlashListRef<Item>>(null);
  useImperativeHandle(ref, () => list.current as FlashListRef<Item>);
  const place = useKeptPlace(list, { ...props, width });
  const [isStanding, setStanding] = useState(false);
  const [isAtRest, setAtRest] = useState(false);
  useEffect(() => {
    if (!isStanding) return;
    const timer = setTimeout(() => setAtRest(true), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [isStanding]);
  return (
    <FlashList
      // Rows keep the heights that they had in other columns.
      key={props.numColumns}
      ref={list}
      CellRendererComponent={ListCell}
      {...props}
      {...place}
      drawDistance={props.drawDistance ?? (isAtRest ? DRAWN_AHEAD : DRAWN_AT_FIRST)}
      onLoad={(info) => {
        setStanding(true);
        void place.onLoad(info);
      }}
    />
  );
}
