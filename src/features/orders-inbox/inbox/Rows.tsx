/*
 * Lays out items as wrapping cards whose width follows from the measured width of the container.
 * The first layout event stores that width, and the render after it sizes the cards.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { GRID_GAP, orderGridLayout } from './orderGridLayout';

type RowsProps<Item> = {
  items: readonly Item[];
  keyOf: (item: Item) => string;
  render: (item: Item) => ReactNode;
};

/** Cards in as many columns as there is room for; those in one row are equally high. */
export function Rows<Item>({ items, keyOf, render }: RowsProps<Item>) {
  const [width, setWidth] = useState(0);
  // Nothing is measured on the first render, so width is 0 and each card takes a full row until
  // onLayout answers.
  const itemWidth = width > 0 ? orderGridLayout(width).itemWidth : '100%';
  return (
    <View onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)} style={styles.rows}>
      {items.map((item) => (
        <View key={keyOf(item)} style={{ width: itemWidth }}>
          {render(item)}
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  rows: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'stretch', gap: GRID_GAP },
});
