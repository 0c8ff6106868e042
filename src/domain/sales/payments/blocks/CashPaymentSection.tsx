import { StyleSheet, View } from 'react-native';
import { formatCLP } from '@/core/money/money';
import { Chip, ChipRow, MoneyTextField, Text, tabularNums } from '@/ui';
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
  onChange: (digits: string) => void;
};

export function CashPaymentSection({
  label,
  total,
  amountReceived,
  onChange,
}: CashPaymentSectionProps) {
  const { exact, notes } = cashChoices(total);
  const { change, receivedEnough } = computeReceivedAndChange(amountReceived, total);
  const charge = useChargeOnEnter();
  const choice = (text: string, amount: number) => (
    <Chip
      key={text}
      label={text}
      active={amountReceived === String(amount)}
      onPress={() => onChange(String(amount))}
    />
  );
  return (
    <Section label={label}>
      <ChipRow>
        {choice('Exacto', exact)}
        {notes.map((note) => choice(formatCLP(note), note))}
      </ChipRow>
      <View style={styles.line}>
        <View
          accessible
          aria-live="polite"
          style={[styles.change, receivedEnough && styles.enough]}
        >
          <Text variant="caption" tone={receivedEnough ? 'success' : 'faint'}>
            Vuelto
          </Text>
          <FittingText
            tone={receivedEnough ? 'success' : 'faint'}
            style={[styles.figure, tabularNums]}
          >
            {formatCLP(change)}
          </FittingText>
        </View>
        <View style={styles.received}>
          <MoneyTextField
            accessibilityLabel="Monto recibido en efectivo"
            placeholder="0"
            value={amountReceived}
            onChangeText={onChange}
            onSubmitEditing={() => change.lessThan(MOST_CHANGE) && charge()}
            style={[styles.field, tabularNums]}
          />
        </View>
      </View>
    </Section>
  );
}

/** More is a code that a scanner has typed here, together with its Enter. */
const MOST_CHANGE = 1_000_000;

/** Like the tiles of the payment methods above. */
const HALF = '48.5%';
const HEIGHT = 76;

const styles = StyleSheet.create({
  line: { flexDirection: 'row', justifyContent: 'space-between' },
  change: {
    width: HALF,
    minHeight: HEIGHT,
    justifyContent: 'center',
    paddingHorizontal: space.md,
    borderRadius: radius.md,
    backgroundColor: colors.field,
  },
  enough: { backgroundColor: withAlpha(colors.success, 0.14) },
  // The customer reads it from the other side of the counter.
  figure: { fontSize: font.size.xxl, fontWeight: font.weight.black },
  received: { width: HALF },
  field: {
    minHeight: HEIGHT,
    textAlign: 'right',
    fontSize: font.size.lg,
    fontWeight: font.weight.bold,
  },
});
