/*
 * Shows a saved order's label and total together with its code, and offers to print a receipt and
 * a kitchen ticket. The texts hang on `qrToken`: with one they speak of scanning, without one they
 * send people to look the order up by its number. Printing is left to the `print` function that
 * comes in as a prop; the component adds the order's id and says which kind of paper is wanted.
 */
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { orderLabel } from '@/domain/orders/orderLabels';
import type { PosOrder } from '@/domain/orders/types';
import { Button, Text, tabularNums } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { ScannableCode } from '@/ui/share/ScannableCode';
import { font, space } from '@/ui/tokens';
import type { PrintSavedOrder } from '../printSavedOrder';

/**
 * Without `print` the order is shown with no print buttons at all.
 */
type PickupCreatedProps = { order: PosOrder; print?: PrintSavedOrder };

/** What the customer takes along until the order is picked up and paid. */
export function PickupCreated({ order, print }: PickupCreatedProps) {
  // `qrToken` may be missing. The code and the hint beneath it both test it, so the two tests have
  // to stay alike or the hint would speak of a code that isn't there.
  const { id, qrToken, total } = order;
  const label = orderLabel(order);
  // On a low screen `beside` follows `pickup` in the style list, so its row and its wider gap win
  // over the stacked layout.
  const { isLow } = useBreakpoint();
  return (
    <View style={styles.content}>
      <View style={[styles.pickup, isLow && styles.beside]}>
        <View style={styles.column}>
          <Text variant="caption" tone="muted">
            Pago al retiro
          </Text>
          <Text style={styles.label}>{label}</Text>
          <Text style={[styles.total, tabularNums]}>{formatCLP(total)}</Text>
        </View>
        {qrToken ? (
          <ScannableCode label={`Código QR del encargo ${label}`} value={qrToken} />
        ) : (
          <Text style={styles.centered}>
            Esta orden no tiene código QR. Al retiro, buscala por su número en el terminal: “Buscar
            orden”.
          </Text>
        )}
      </View>
      <Text variant="caption" tone="muted" style={styles.centered}>
        {qrToken
          ? 'Mostrá o imprimí este código. Al retiro, escaneá el QR y la orden se cierra sola.'
          : 'Entregale el comprobante al cliente. Al retiro, buscá la orden por su número.'}
      </Text>
      {print ? (
        <View style={styles.prints}>
          <PrintButton
            title="Imprimir comprobante"
            print={() =>
              print(id, { kind: 'receipt', footer: 'ENCARGO — paga al retiro — no es boleta' })
            }
          />
          <PrintButton
            title="Imprimir comanda"
            print={() => print(id, { kind: 'kitchen-ticket' })}
          />
        </View>
      ) : null}
    </View>
  );
}

/**
 * A component of its own, because each button needs its own `useOneAtATime`: a receipt being
 * printed shows as loading on that button and not on the other.
 */
function PrintButton({ title, print }: { title: string; print: () => Promise<unknown> }) {
  const { run, isRunning } = useOneAtATime();
  // A failed print ends here. The rejection is swallowed, so it doesn't surface as an unhandled
  // one, and this button itself shows nothing of it.
  const press = () => void run(print).catch(() => undefined);
  return <Button title={title} variant="secondary" loading={isRunning} onPress={press} />;
}

const styles = StyleSheet.create({
  content: { alignItems: 'center', gap: space.sm, paddingBottom: space.lg },
  pickup: { alignItems: 'center', gap: space.sm },
  // The whole code has to be in sight at once.
  beside: { flexDirection: 'row', gap: space.xxl },
  column: { alignItems: 'center', gap: space.xs },
  label: { fontSize: font.size.xl, fontWeight: font.weight.black },
  total: { fontSize: font.size.lg, fontWeight: font.weight.bold },
  centered: { textAlign: 'center' },
  prints: { alignSelf: 'stretch', gap: space.sm, marginTop: space.sm },
});
