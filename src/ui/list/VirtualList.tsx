import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import { Activity, type Ref, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { dismissMode } from '../keyboard/dismissMode';
import { focusMargins } from '../screen/focusMargins';
import { useIsHidden } from './useIsHidden';
import { useVisualFocusOrder } from './useVisualFocusOrder';

export type VirtualListRef<Item> = FlashListRef<Item>;

type VirtualListProps<Item> = Omit<FlashListProps<Item>, 'numColumns'> & {
  ref?: Ref<VirtualListRef<Item>>;
  /** As many as fit into the list's own width. */
  columns?: (width: number) => number;
};

/** Rows this far out of sight are drawn ahead. */
const DRAWN_AHEAD = 250;

/** Draws only the rows in sight, however long the list. It fills the room that it is given. */
export function VirtualList<Item>({
  columns = () => 1,
  contentContainerStyle,
  ...list
}: VirtualListProps<Item>) {
  const frame = useVisualFocusOrder();
  const [width, setWidth] = useState(0);
  const isHidden = useIsHidden(frame);
  return (
    <View
      ref={frame}
      style={styles.frame}
      onLayout={({ nativeEvent }) => setWidth((known) => nativeEvent.layout.width || known)}
    >
      {width > 0 ? (
        // Measured while it has no size, the list would lose its place.
        <Activity mode={isHidden ? 'hidden' : 'visible'}>
          <FlashList
            drawDistance={DRAWN_AHEAD}
            keyboardShouldPersistTaps="handled"
            keyboardDismissMode={dismissMode('on-drag')}
            {...list}
            numColumns={columns(width)}
            contentContainerStyle={contentContainerStyle}
            // The only way to style the part that scrolls.
            overrideProps={{ style: focusMargins(StyleSheet.flatten(contentContainerStyle) ?? {}) }}
          />
        </Activity>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({ frame: { flex: 1 } });
