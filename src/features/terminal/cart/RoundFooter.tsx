import { StyleSheet, View } from 'react-native';
import { Button } from '@/ui';
import { space } from '@/ui/tokens';

type RoundFooterProps = {
  isEmpty: boolean;
  isProcessing: boolean;
  onConfirm: () => void;
  onCancel: () => void;
};

export const RoundFooter = ({ isEmpty, isProcessing, onConfirm, onCancel }: RoundFooterProps) => (
  <View style={styles.row}>
    <Button
      title="Cancelar"
      variant="secondary"
      fullWidth={false}
      disabled={isProcessing}
      onPress={onCancel}
    />
    <Button
      title="Confirmar ronda"
      loading={isProcessing}
      disabled={isEmpty}
      style={styles.main}
      onPress={onConfirm}
    />
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.sm },
  main: { flex: 1 },
});
