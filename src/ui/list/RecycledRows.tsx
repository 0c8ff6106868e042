import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import { type Ref, useImperativeHandle, useRef } from 'react';
import { ListCell } from './ListCell';
import { useKeptPlace } from './useKeptPlace';

type RecycledRowsProps<Item> = FlashListProps<Item> & {
  ref?: Ref<FlashListRef<Item>>;
  /** What its columns were chosen for. */
  width: number;
};

export function RecycledRows<Item>({ ref, width, ...props }: RecycledRowsProps<Item>) {
  const list = useRef<FlashListRef<Item>>(null);
  useImperativeHandle(ref, () => list.current as FlashListRef<Item>);
  const place = useKeptPlace(list, { ...props, width });
  return (
    <FlashList
      // Rows keep the heights that they had in other columns.
      key={props.numColumns}
      ref={list}
      CellRendererComponent={ListCell}
      {...props}
      {...place}
    />
  );
}
