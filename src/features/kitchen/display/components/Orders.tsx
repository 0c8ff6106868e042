/*
 * Puts the ready orders above those in preparation in one scrolling column. The measured room, the
 * board and the type sizes go through fitTiles, which gives both sections one tile width and
 * limits only the second.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions } from 'react-native';
import type { KdsCustomerBoard } from '@/domain/kitchen/screens/types';
import { space } from '@/ui/tokens';
import { fitTiles, type Room } from '../fitTiles';
import { useTypeSizes } from '../useTypeSizes';
import { Section } from './Section';

export function Orders(board: KdsCustomerBoard) {
  // The window's size serves the first render; onLayout then replaces it with the scroll view's
  // own, and the tiles are fitted anew.
  const [{ width, height }, setSize] = useState<Room>(useWindowDimensions());
  // The content's padding takes space.lg on either side, so tiles can't use it.
  const room = { width: width - 2 * space.lg, height };
  const { tileWidth, preparingLimit } = fitTiles(room, board, useTypeSizes());
  return (
    <ScrollView
      onLayout={({ nativeEvent }) => setSize(nativeEvent.layout)}
      contentContainerStyle={styles.content}
    >
      <Section title="Listo para retirar" orders={board.ready} tone="ready" tileWidth={tileWidth} />
      <Section
        title="Preparando"
        orders={board.preparing}
        tone="preparing"
        limit={preparingLimit}
        tileWidth={tileWidth}
      />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  content: { gap: space.lg, paddingHorizontal: space.lg, paddingBottom: space.lg },
});
