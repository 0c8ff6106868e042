import type { FlashListProps, FlashListRef } from '@shopify/flash-list';
import { Activity, type Ref, useLayoutEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { lateCode } from '@/platform/screenCode/lateCode';
import { dismissMode } from '../keyboard/dismissMode';
import { useLateCode } from '../late/useLateCode';
import { AsItWas } from '../screen/AsItWas';
import { scrollsDown } from '../screen/scrollsDown';
import { StateView } from '../state/StateView';
import { useIsHidden } from './useIsHidden';
import { useVisualFocusOrder } from './useVisualFocusOrder';
import { widthOf } from './widthOf';

export type VirtualListRef<Item> = FlashListRef<Item>;

type VirtualListProps<Item> = Omit<FlashListProps<Item>, 'numColumns'> & {
  ref?: Ref<VirtualListRef<Item>>;
  /** As many as fit into the list's own width. */
  columns?: (width: number) => number;
  /**
   * What the ids of its buttons begin with, for a list too long to go through on the way to what
   * follows it: arrow keys lead from one to the next, and Tab past them all.
   */
  arrowKeysAmong?: string;
};

/** About as many as fit on a screen. In smaller steps, it would be laid out once for each. */
const FIRST_ROWS = 8;

/** Asked for by the first screen with a list, and not by the app's start. */
const rowsCode = lateCode(async () => (await import('./RecycledRows')).RecycledRows);
void rowsCode.fetch();

/** Draws only the rows in sight, however long the list. It fills the room that it is given. */
export function VirtualList<Item>({
  columns = () => 1,
  contentContainerStyle,
  keyExtractor,
  getItemType,
  arrowKeysAmong,
  ...list
}: VirtualListProps<Item>) {
  const frame = useVisualFocusOrder(arrowKeysAmong);
  const [width, setWidth] = useState(0);
  const isHidden = useIsHidden(frame);
  const { part: Rows, isLoading, retry } = useLateCode(rowsCode);
  // `onLayout` tells after the first paint, and the rows would come behind all that starts then.
  useLayoutEffect(() => setWidth(widthOf(frame.current)), [frame]);
  return (
    <View
      ref={frame}
      style={styles.frame}
      onLayout={({ nativeEvent }) => setWidth((known) => nativeEvent.layout.width || known)}
    >
      {Rows || isLoading ? null : <StateView error onRetry={retry} />}
      {Rows && width > 0 ? (
        // Measured while it has no size, the list would lose its place.
        <Activity mode={isHidden ? 'hidden' : 'visible'}>
          <AsItWas isKept={isHidden}>
            <Rows
              keyboardShouldPersistTaps="handled"
              keyboardDismissMode={dismissMode('on-drag')}
              {...list}
              // Behind another screen it also asks for rows that are gone by now.
              keyExtractor={
                keyExtractor &&
                ((item: Item, index: number) =>
                  item === undefined ? `gone ${index}` : keyExtractor(item, index))
              }
              getItemType={
                getItemType &&
                ((item: Item, index: number) =>
                  item === undefined ? 'gone' : getItemType(item, index))
              }
              width={width}
              numColumns={columns(width)}
              contentContainerStyle={contentContainerStyle}
              overrideProps={{
                // The only way to style the part that scrolls.
                style: scrollsDown(StyleSheet.flatten(contentContainerStyle) ?? {}),
                initialDrawBatchSize: FIRST_ROWS,
              }}
            />
          </AsItWas>
        </Activity>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ frame: { flex: 1 } });
