import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import type { PosCheckout } from '@/domain/sales/checkout/PosCheckout';
import { Button, Text, useKeyboardHeight } from '@/ui';
import { space } from '@/ui/tokens';
import { ChargeButton } from '../ChargeButton';
import { CheckoutProblem } from '../CheckoutProblem';
import { CheckoutSheet, useIsTight } from '../CheckoutSheet';
import { DiscountApprovalSheet } from '../DiscountApprovalSheet';
import { SplitPaymentLineCard } from './components/SplitPaymentLineCard';
import { SplitPaymentSummary } from './components/SplitPaymentSummary';
import { useSplitPaymentFlow } from './useSplitPaymentFlow';

const TWO_COLUMNS_FROM = 700;

type SplitPaymentSheetProps = {
  checkout: PosCheckout;
  /** What there is to share out, without surcharges and tip. */
  total: number;
  onClose: () => void;
  /** The sale is made. */
  onDone: () => void;
};

/** One sale, paid with several tenders. */
export function SplitPaymentSheet({ checkout, total, onClose, onDone }: SplitPaymentSheetProps) {
  const flow = useSplitPaymentFlow({ checkout, total, onDone });
  const isWide = useWindowDimensions().width >= TWO_COLUMNS_FROM && flow.lines.length > 1;
  const isTyping = useKeyboardHeight() > 0;
  const isTight = useIsTight();
  const { totals, tip, error } = flow;
  const { methods, surchargeByMethodId, isProcessing } = checkout;
  const missing = isTight && totals.remaining > 0 ? ` · Falta ${formatCLP(totals.remaining)}` : '';
  const summary = <SplitPaymentSummary total={total} totals={totals} tip={tip} />;
  return (
    <CheckoutSheet
      title="Pago dividido"
      description={`Total a repartir · ${formatCLP(total)}${missing}`}
      // Whoever left now would not hear whether it was paid.
      onClose={() => !isProcessing && onClose()}
      footer={
        <>
          {isTyping || isTight ? null : summary}
          <CheckoutProblem checkout={checkout} ownError={error} />
          {totals.reason && !error ? (
            <Text variant="caption" tone="muted" style={styles.reason}>
              {totals.reason}
            </Text>
          ) : null}
          <ChargeButton
            title={`Cobrar · ${formatCLP(flow.toCharge)}`}
            loading={isProcessing}
            disabled={!totals.valid}
            onPress={() => void flow.confirm()}
          />
        </>
      }
      sheets={checkout.approvalAsker === 'split' && <DiscountApprovalSheet checkout={checkout} />}
    >
      {/* What is sent is what was in sight at the press. */}
      <View style={[styles.lines, { pointerEvents: isProcessing ? 'none' : 'auto' }]}>
        {flow.lines.map((line, index) => (
          <View key={line.id} style={isWide ? styles.half : styles.whole}>
            <SplitPaymentLineCard
              line={line}
              position={index + 1}
              flow={flow}
              methods={methods}
              surcharges={surchargeByMethodId}
            />
          </View>
        ))}
      </View>
      <Button
        title="Agregar otra parte"
        accessibilityLabel="Agregar otra parte de pago"
        variant="secondary"
        disabled={isProcessing}
        onPress={flow.addLine}
      />
      {isTight ? summary : null}
    </CheckoutSheet>
  );
}

const styles = StyleSheet.create({
  lines: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: space.md },
  half: { width: '48.5%' },
  whole: { width: '100%' },
  reason: { textAlign: 'center' },
});
