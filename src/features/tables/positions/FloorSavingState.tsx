import { StyleSheet } from 'react-native';
import { Text } from '@/ui';

/** Tells people who arrange the room that nothing is left for them to do. */
export const FloorSavingState = ({ isBusy }: { isBusy: boolean }) => (
  <Text
    variant="caption"
    tone={isBusy ? 'accent' : 'faint'}
    aria-live="polite"
    style={styles.caption}
  >
    {isBusy ? 'Guardando posiciones…' : 'Las posiciones se guardan automáticamente'}
  </Text>
);

const styles = StyleSheet.create({
  caption: { fontSize: 12, textAlign: 'center' },
});
