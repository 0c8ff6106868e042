import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import type { Ref } from 'react';
import { ListCell } from './ListCell';

type RecycledRowsProps<Item> = FlashListProps<Item> & { ref?: Ref<FlashListRef<Item>> };

export const RecycledRows = <Item,>(list: RecycledRowsProps<Item>) => (
  <FlashList CellRendererComponent={ListCell} {...list} />
);
