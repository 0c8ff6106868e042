/*
 * Lays out the form in which a sum is shared among several tenders, with the button that charges
 * them. Lines and totals come in through the form and go to one card for each part, whose edits
 * call back into that form, so the sheet keeps no state of its own. While a payment is processed,
 * closing, editing and adding parts are all blocked. The summary moves or disappears with the room
 * there is, and the description then takes over the missing sum.
 */
import type { ReactNode } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { useWhoCharges } from '@/domain/sales/payments/useWhoCharges';
import { Button, useKeyboardHeight } from '@/ui';
import { space } from '@/ui/tokens';
import { ChargeButton } from '../ChargeButton';
import { ChargeHint } from '../ChargeHint';
import { CheckoutSheet, useIsTight } from '../CheckoutSheet';
import { SplitPaymentLineCard } from './components/SplitPaymentLineCard';
import { SplitPaymentSummary } from './components/SplitPaymentSummary';
import type { SplitForm, SplitTender } from './useSplitEntry';

/**
 * Compared with the width of the window, not of the sheet.
 */
const TWO_COLUMNS_FROM = 700;

type SplitSheetProps = {
  form: SplitForm & { confirm: () => Promise<boolean> };
  tender: SplitTender;
  /** What there is to share out, without surcharges and tip. */
  total: number;
  /** Who took the order, where it was there before. */
  waiterId?: string | null;
  isProcessing: boolean;
  /** Why the last press did not charge. */
  problem: ReactNode;
  /**
   * Further sheets, handed through to CheckoutSheet, such as the approval of a discount.
   */
  sheets?: ReactNode;
  onClose: () => void;
};

/** Shares out what is charged among several tenders. */
export function SplitSheet({
  form,
  tender: { methods, surchargeByMethodId, terms },
  total,
  waiterId,
  isProcessing,
  problem,
  sheets,
  onClose,
}: SplitSheetProps) {
  // A single part keeps the full width also on a wide window.
  const isWide = useWindowDimensions().width >= TWO_COLUMNS_FROM && form.lines.length > 1;
  const isTyping = useKeyboardHeight() > 0;
  const isTight = useIsTight();
  const { totals, tip, error } = form;
  const hasRoom = !isTyping && !isTight;
  // Stands in for the summary. With 5,800 of 15,800 assigned it adds "Falta $10.000"; with nothing
  // left it adds nothing.
  const missing = !hasRoom && totals.remaining > 0 ? ` · Falta ${formatCLP(totals.remaining)}` : '';
  const open = form.lines.filter(({ isPaid }) => !isPaid);
  // The 0 covers the case that all parts are paid: Math.max without arguments gives -Infinity. A
  // part sent without an answer still counts as open.
  const largestPart = Math.max(0, ...open.map(({ amount }) => Number(amount)));
  // The largest open part decides: with 9,000 and 4,000 open, the question is asked for 9,000. An
  // answer other than null just makes the button less prominent; it can still be pressed.
  const isLeftToOthers = useWhoCharges()({ amount: largestPart, waiterId }) !== null;
  const isPartPaid = form.lines.some(({ isPaid }) => isPaid);
  // Shown in one of two places that exclude each other: in the footer when there is room, below
  // the parts when it is tight. While somebody types on a screen that is not tight, it is in
  // neither.
  const summary = (
    <SplitPaymentSummary total={total} totals={totals} tip={tip} isPartPaid={isPartPaid} />
  );
  return (
    <CheckoutSheet
      title="Pago dividido"
      description={`Total a repartir · ${formatCLP(total)}${missing}`}
      // Whoever left now would not hear whether it was paid.
      onClose={() => !isProcessing && onClose()}
      footer={
        <>
          {hasRoom ? summary : null}
          {problem}
          <ChargeHint missing={error ? null : totals.reason} isCharging={isProcessing} />
          <ChargeButton
            title={`Cobrar · ${formatCLP(form.toCharge)}`}
            due={[total, terms].join()}
            loading={isProcessing}
            disabled={!totals.valid}
            variant={isLeftToOthers ? 'secondary' : 'primary'}
            onPress={() => void form.confirm()}
          />
        </>
      }
      sheets={sheets}
    >
      {/* What is sent is what was in sight at the press. */}
      <View style={[styles.lines, { pointerEvents: isProcessing ? 'none' : 'auto' }]}>
        {form.lines.map((line, index) => (
          <View key={line.id} style={isWide ? styles.half : styles.whole}>
            <SplitPaymentLineCard
              line={line}
              position={index + 1}
              form={form}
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
        onPress={form.addLine}
      />
      {isTight ? summary : null}
    </CheckoutSheet>
  );
}

/**
 * Two halves take 97% of the row, so the gap has to fit into the other 3%, or the second card
 * wraps.
 */
const styles = StyleSheet.create({
  lines: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', gap: space.md },
  half: { width: '48.5%' },
  whole: { width: '100%' },
});
