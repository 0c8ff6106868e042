/*
 * Takes the cash a customer hands over and shows the change. The amount is held by the parent as a
 * string of digits: the chips and the field both report through onChange, and the new value comes
 * back as a prop, from which the change is worked out at each render. Enter in the field goes on
 * to charge, unless the change is implausibly large.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { Chip, ChipRow, MoneyTextField, Text, tabularNums, useKeyboardHeight } from '@/ui';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { FittingText } from '@/ui/text/FittingText';
import { colors, font, radius, space, withAlpha } from '@/ui/tokens';
import { computeReceivedAndChange } from '../cashReceived';
import { useChargeOnEnter } from '../enterCharges';
import { cashChoices } from './cashChoices';
import { Section } from './Section';

type CashPaymentSectionProps = {
  label: string;
  total: number;
  /** Digits. */
  amountReceived: string;
  /**
   * The flag is true from the chip for the exact sum and false from the notes; typing leaves it
   * out.
   */
  onChange: (digits: string, isExact?: boolean) => void;
  /** Beside the label, so that nothing moves when it goes. */
  hint?: ReactNode;
};

export function CashPaymentSection({
  label,
  total,
  amountReceived,
  onChange,
  hint,
}: CashPaymentSectionProps) {
  const { isLow } = useBreakpoint();
  // While the keyboard is up the chips give way, which leaves its room to the field and the
  // change.
  const isTyping = useKeyboardHeight() > 0;
  return (
    <Section label={label} isSpokenOnly={isLow} beside={hint}>
      {isTyping ? null : (
        <CashChoices total={total} amountReceived={amountReceived} onChange={onChange} />
      )}
      <ReceivedAndChange total={total} amountReceived={amountReceived} onChange={onChange} />
    </Section>
  );
}

type CashProps = Omit<CashPaymentSectionProps, 'label' | 'hint'>;

function CashChoices({ total, amountReceived, onChange }: CashProps) {
  const { exact, notes } = cashChoices(total);
  // A chip is active by comparing text, not by remembering a tap: typing 5000 lights the chip for
  // 5000 as well.
  const choice = (text: string, amount: number, isExact = false) => (
    <Chip
      key={text}
      label={text}
      active={amountReceived === String(amount)}
      onPress={() => onChange(String(amount), isExact)}
    />
  );
  return (
    <ChipRow bg={colors.surfaceAlt}>
      {choice('Exacto', exact, true)}
      {notes.map((note) => choice(formatCLP(note), note))}
    </ChipRow>
  );
}

function ReceivedAndChange({ total, amountReceived, onChange }: CashProps) {
  const { isLow } = useBreakpoint();
  // What Enter does comes from this hook and not from a prop, so the section can't tell its parent
  // that it was pressed.
  const charge = useChargeOnEnter();
  // The change is a Decimal, hence lessThan in the field's Enter handler. With 8000 due, 20000
  // leaves 12000 and Enter charges; a scanned code of thirteen digits leaves far more than a
  // million, and Enter does nothing.
  const { change, receivedEnough } = computeReceivedAndChange(amountReceived, total);
  return (
    <View style={styles.line}>
      <View
        accessible
        aria-live="polite"
        style={[styles.box, isLow && styles.lowBox, styles.change, receivedEnough && styles.enough]}
      >
        <Text variant="caption" tone={receivedEnough ? 'success' : 'faint'}>
          Vuelto
        </Text>
        <FittingText
          tone={receivedEnough ? 'success' : 'faint'}
          // With the system's largest text, too: a sum that is cut reads like another one.
          minimumFontScale={0.4}
          style={[styles.figure, isLow && styles.lowFigure, tabularNums]}
        >
          {formatCLP(change)}
        </FittingText>
      </View>
      <View style={styles.received}>
        <MoneyTextField
          accessibilityLabel="Monto recibido en efectivo"
          placeholder="0"
          maxFontSizeMultiplier={1.2}
          value={amountReceived}
          onChangeText={(digits) => onChange(digits)}
          onSubmitEditing={() => change.lessThan(MOST_CHANGE) && charge()}
          style={[styles.box, isLow && styles.lowBox, styles.field, tabularNums]}
        />
      </View>
    </View>
  );
}

/** More is a code that a scanner has typed here, together with its Enter. */
const MOST_CHANGE = 1_000_000;

/** Like the tiles of the payment methods above. */
const HALF = '48.5%';

/**
 * Both boxes share a minimum height so that they line up, and low screens lower it for both. Two
 * halves of 48.5% leave a gap of 3% between them. The low variants must follow the base styles in
 * the arrays, as later entries win.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', justifyContent: 'space-between' },
  box: { minHeight: 76 },
  lowBox: { minHeight: 52 },
  change: {
    width: HALF,
    justifyContent: 'center',
    paddingHorizontal: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.field,
  },
  enough: { backgroundColor: withAlpha(colors.success, 0.14) },
  // The customer reads it from the other side of the counter.
  figure: { fontSize: font.size.xxl, fontWeight: font.weight.black },
  lowFigure: { fontSize: font.size.lg },
  received: { width: HALF },
  field: {
    // On the panel, the usual border is as dark as the field.
    borderColor: withAlpha(colors.textMuted, 0.6),
    textAlign: 'right',
    fontSize: font.size.lg,
    fontWeight: font.weight.bold,
  },
});
