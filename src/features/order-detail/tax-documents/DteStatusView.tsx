/*
 * Shows how an order's electronic document stands, and offers a retry or its PDF where the flags
 * from useDteStatus allow. The order is read beside it just to withhold the retry from a sale that
 * was called off. An error notice is tried first, then a waiting line, then the card, which can
 * therefore count on statusInfo.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useOrder } from '@/domain/orders/orderQueries';
import { CALLED_OFF } from '@/domain/orders/orderStatus';
import { Button, Callout, Card, Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { useDteStatus } from './useDteStatus';

type DteStatusViewProps = { orderId: string; documentId: string };

/** What the tax service says of an order's document, for as long as somebody looks. */
export function DteStatusView({ orderId, documentId }: DteStatusViewProps) {
  const dte = useDteStatus(documentId);
  // The card doesn't wait for the order: until it has been read its status is undefined, and the
  // check below has to cope with that.
  const { data: order } = useOrder(orderId);
  // A sale whose money went back needs no document any more.
  const canRetry = dte.canRetry && !CALLED_OFF.includes(order?.status);
  const { statusInfo } = dte;
  // While this is set the notice replaces the card, even if an earlier status is still at hand.
  if (dte.isError) {
    return (
      <Callout
        variant="warning"
        title="No se pudo consultar la boleta"
        description="La boleta sigue su curso. Revisá la conexión y consultá de nuevo."
        action={{ label: 'Reintentar', onPress: dte.readAgain }}
      />
    );
  }
  // Neither an error nor a status means that the first answer is still to come. The region is
  // polite, as is the status on the card, so a screen reader tells of the change without
  // interrupting.
  if (!statusInfo) {
    return (
      <View aria-live="polite" style={styles.waiting}>
        <ActivityIndicator aria-hidden color={colors.textMuted} />
        <Text tone="muted">Consultando estado de la boleta…</Text>
      </View>
    );
  }
  // The spinner on the card is for a document that has a status but is still pending, so the label
  // stands beside it. The blocks below hang on separate flags and can appear together, such as the
  // reason of a rejection with the retry.
  return (
    <Card style={styles.card}>
      <View style={styles.row}>
        <Text>Boleta electrónica</Text>
        <View aria-live="polite" style={styles.status}>
          {dte.isPending ? (
            <ActivityIndicator aria-hidden size="small" color={statusInfo.tone} />
          ) : null}
          <Text style={[styles.strong, { color: statusInfo.tone }]}>{statusInfo.label}</Text>
        </View>
      </View>
      {dte.folio ? (
        <Text variant="caption" tone="muted">
          {`Folio ${dte.folio}`}
        </Text>
      ) : null}
      {dte.rejectedReason ? (
        <Callout variant="danger" title="Rechazada por el SII" description={dte.rejectedReason} />
      ) : null}
      {canRetry ? (
        <Button
          title="Reintentar emisión"
          variant="secondary"
          loading={dte.isRetrying}
          onPress={dte.retry}
        />
      ) : null}
      {dte.canOpenPdf ? (
        <Button
          title="Ver PDF"
          variant="ghost"
          loading={dte.isLoadingPdf}
          onPress={() => void dte.openPdf()}
        />
      ) : null}
    </Card>
  );
}

/**
 * The row wraps, so a long status label moves below the title on a narrow screen.
 */
const styles = StyleSheet.create({
  waiting: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.sm,
    minHeight: 52,
  },
  card: { gap: space.md, backgroundColor: colors.surfaceAlt },
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.sm,
  },
  status: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  strong: { fontWeight: font.weight.bold },
});
