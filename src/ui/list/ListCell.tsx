import { useFlashListContext } from '@shopify/flash-list';
import type { LayoutChangeEvent, ViewProps } from 'react-native';
import { View } from 'react-native';

type ListCellProps = ViewProps & { index: number; ref?: React.Ref<View> };

/**
 * The frame of a row. Its size may arrive when the list has just become shorter, and the list throws when
 * it hears of a row that it no longer has: outside of drawing, where nothing catches it.
 */
export function ListCell({ index, onLayout, ...view }: ListCellProps) {
  const list = useFlashListContext();
  const tellSize = (event: LayoutChangeEvent) => {
    if (list?.getRef()?.getLayout(index)) onLayout?.(event);
  };
  return <View {...view} onLayout={tellSize} />;
}
