import { useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions } from 'react-native';
import type { KdsCustomerBoard } from '@/domain/kds/types';
import { space } from '@/ui/tokens';
import { fitTiles, type Room } from '../fitTiles';
import { useTypeSizes } from '../useTypeSizes';
import { Section } from './Section';

/** What is ready matters to guests; of the rest they needn't see every order. */
const PREPARING_LIMIT = 8;

export function Orders({ ready, preparing }: KdsCustomerBoard) {
  const [size, setSize] = useState<Room>(useWindowDimensions());
  const room = { width: size.width - 2 * space.lg, height: size.height - space.lg };
  const tileWidth = fitTiles(
    room,
    [
      { tone: 'ready', orders: ready, tiles: ready.length },
      {
        tone: 'preparing',
        orders: preparing,
        tiles: Math.min(preparing.length, PREPARING_LIMIT + 1),
      },
    ],
    useTypeSizes(),
  );
  return (
    <ScrollView
      onLayout={({ nativeEvent }) => setSize(nativeEvent.layout)}
      contentContainerStyle={styles.content}
    >
      <Section title="Listo para retirar" orders={ready} tone="ready" tileWidth={tileWidth} />
      <Section
        title="Preparando"
        orders={preparing}
        tone="preparing"
        limit={PREPARING_LIMIT}
        tileWidth={tileWidth}
      />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  content: { gap: space.lg, paddingHorizontal: space.lg, paddingBottom: space.lg },
});
