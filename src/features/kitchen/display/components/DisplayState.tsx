/*
 * Fills the place of the orders with a loading, failed or empty state, which StateView tells
 * apart. It is always told that there is nothing, since the page uses it only then. Messages are
 * centred and enlarged; the loading state keeps its own size and starts at the top.
 */
import ShoppingBag from 'lucide-react-native/icons/shopping-bag';
import { StyleSheet, View } from 'react-native';
import { StateView } from '@/ui';
import { space } from '@/ui/tokens';
import { useTypeSizes } from '../useTypeSizes';

type DisplayStateProps = { isLoading: boolean; hasFailed: boolean; onRetry: () => void };

/** What stands in the place of the orders while there are none. */
export function DisplayState({ isLoading, hasFailed, onRetry }: DisplayStateProps) {
  // A transform enlarges the drawing but not the space reserved in the layout.
  const { messageScale: scale } = useTypeSizes();
  return (
    <View style={[styles.room, !isLoading && styles.centered]}>
      <View style={!isLoading && { transform: [{ scale }] }}>
        <StateView
          loading={isLoading}
          error={hasFailed}
          errorLabel="No se pudo cargar el display."
          onRetry={onRetry}
          empty
          emptyIcon={ShoppingBag}
          emptyLabel="Aún no hay pedidos en preparación."
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  room: { flex: 1, overflow: 'hidden', paddingHorizontal: space.lg },
  centered: { justifyContent: 'center' },
});
