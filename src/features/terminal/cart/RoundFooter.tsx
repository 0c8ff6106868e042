/*
 * Ends the cart of a round with its two buttons, and above them says why the last try failed. The
 * reason comes from the checkout store, while the parent does the confirming and cancelling.
 */
import { StyleSheet, View } from 'react-native';
import { useStore } from 'zustand';
import { checkoutStore } from '@/domain/sales/checkout/on-screen/checkoutStore';
import { useMaySaveRound } from '@/domain/sales/checkout/rounds/useMaySaveRound';
import { Button, Callout } from '@/ui';
import { space } from '@/ui/tokens';

type RoundFooterProps = {
  isEmpty: boolean;
  isProcessing: boolean;
  onConfirm: () => void;
  onCancel: () => void;
};

export function RoundFooter({ isEmpty, isProcessing, onConfirm, onCancel }: RoundFooterProps) {
  // The notice is gone by the time that a waiter comes back from the guests.
  const whyUnsent = useStore(checkoutStore, ({ error }) => error);
  // Changes the words alone: the button calls onConfirm either way. When the round may be saved,
  // the advice to do so replaces the reason for the failure.
  const maySave = useMaySaveRound();
  return (
    <>
      {whyUnsent && !isEmpty ? (
        <View role="alert">
          <Callout
            variant="warning"
            title="La ronda quedó sin confirmar"
            description={maySave ? SAVE_IT : whyUnsent}
          />
        </View>
      ) : null}
      <View style={styles.row}>
        <Button
          title="Cancelar"
          variant="secondary"
          fullWidth={false}
          disabled={isProcessing}
          onPress={onCancel}
        />
        <Button
          title={maySave ? 'Guardar sin conexión' : 'Confirmar ronda'}
          loading={isProcessing}
          disabled={isEmpty}
          style={styles.main}
          onPress={onConfirm}
        />
      </View>
    </>
  );
}

const SAVE_IT = 'Guardala: cuando vuelva la conexión, se suma sola a la cuenta, una sola vez.';

/**
 * The main button takes the width that the cancel button leaves, as that one is not full width.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.sm },
  main: { flex: 1 },
});
