/*
 * Steps through pages that are counted from 0, and keeps no state: the parent owns the page and
 * gets the wanted one through onTurn. With 3 pages, page 2 disables "Siguiente", so a press can't
 * go past the end.
 */
import { StyleSheet, View } from 'react-native';
import { Button } from '@/ui';
import { space } from '@/ui/tokens';

type PageTurnerProps = { page: number; pageCount: number; onTurn: (page: number) => void };

export const PageTurner = ({ page, pageCount, onTurn }: PageTurnerProps) => (
  <View style={styles.buttons}>
    <Button
      variant="secondary"
      size="md"
      title="Anterior"
      disabled={page === 0}
      onPress={() => onTurn(page - 1)}
      style={styles.button}
    />
    <Button
      variant="secondary"
      size="md"
      title="Siguiente"
      disabled={page === pageCount - 1}
      onPress={() => onTurn(page + 1)}
      style={styles.button}
    />
  </View>
);

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: space.sm },
  button: { flex: 1 },
});
