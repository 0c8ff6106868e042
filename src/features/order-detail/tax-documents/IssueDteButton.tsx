/*
 * Offers the button that issues a document for an order, and puts the document in its place once
 * there is one. useIssueDteAction supplies both the permission to issue and the result, so this
 * component just chooses between document, button and nothing.
 */
import { StyleSheet, View } from 'react-native';
import { Button, Card, Text } from '@/ui';
import { colors, space } from '@/ui/tokens';
import { DteStatusView } from './DteStatusView';
import { UncoveredNote } from './UncoveredNote';
import { useIssueDteAction } from './useIssueDteAction';

type IssueDteButtonProps = {
  orderId: string;
  /** Missing for an order that may not get a document. One that it has is shown all the same. */
  orderStatus: string | undefined;
};

export function IssueDteButton({ orderId, orderStatus }: IssueDteButtonProps) {
  const { enabled, issue, isIssuing, issued } = useIssueDteAction(orderId, orderStatus);
  // Has to come before the check of enabled, or a document would vanish as soon as its order may
  // no longer get one.
  if (issued) {
    // Without an id there is no status to follow, so a fixed text stands in for it. The note below
    // is drawn either way and accepts both values missing.
    const { documentId, totalAmount } = issued;
    return (
      <View style={styles.document}>
        {documentId ? (
          <DteStatusView orderId={orderId} documentId={documentId} />
        ) : (
          <Card style={styles.elsewhere}>
            <Text aria-live="polite">
              La venta ya tiene una boleta. No se emitió otra. La encontrás en el panel web.
            </Text>
          </Card>
        )}
        <UncoveredNote orderId={orderId} documentId={documentId} totalAmount={totalAmount} />
      </View>
    );
  }
  if (!enabled) return null;
  return (
    <Button
      title={isIssuing ? 'Emitiendo…' : 'Emitir boleta'}
      variant="secondary"
      loading={isIssuing}
      onPress={() => void issue()}
    />
  );
}

const styles = StyleSheet.create({
  document: { gap: space.sm },
  elsewhere: { backgroundColor: colors.surfaceAlt },
});
