/*
 * Shows the sum of the cart and, above it, the steps that lead from the subtotal to it. The
 * amounts come from the order's base totals, and a lowered total from the checkout takes the place
 * of the base total when there is one. Steps of zero drop out, and with none left the subtotal
 * goes too, so a plain cart shows one line. The discount pill beside the total opens the editor
 * that the parent supplies.
 */
import BadgePercent from 'lucide-react-native/icons/badge-percent';
import { StyleSheet, View } from 'react-native';
import { formatCLP, toDecimal } from '@/core/money/money';
import { useOrderBaseTotals } from '@/domain/sales/cart/useOrderBaseTotals';
import { useLoweredTotal } from '@/domain/sales/checkout/on-screen/loweredTotal';
import { useDiscountButton } from '@/domain/sales/discounts/useDiscountButton';
import { Text, tabularNums } from '@/ui';
import { colors, font, space } from '@/ui/tokens';
import { LinePill } from './lines/LinePill';

/** What the customer pays, and how it comes about where it is more than the lines. */
export function CartTotals({ onEditDiscount }: { onEditDiscount: () => void }) {
  // Without a button here the pill is left out, while a discount already in the cart still has its
  // step above.
  const discount = useDiscountButton(onEditDiscount);
  const { subtotalGross, grossBeforeDiscount, discountAmt, depositTotal, total } =
    useOrderBaseTotals();
  // Zero is a valid lowered total, so the base total steps in just for null or undefined.
  const { lowered, by } = useLoweredTotal();
  const taxOnTop = grossBeforeDiscount.minus(subtotalGross);
  // With prices before tax, lines of 20.000 at 19% and deposits of 1.000 give the steps 3.800 and
  // 1.000 and a total of 24.800. The discount is negated here because its sign decides both the
  // minus and the warning colour below. The labels serve as keys, so they have to differ.
  const steps = [
    { label: 'Impuestos', amount: taxOnTop },
    { label: 'Descuento', amount: discountAmt.negated() },
    { label: 'Depósito envases', amount: depositTotal },
    { label: by, amount: toDecimal(lowered ?? total).minus(total) },
  ].filter(({ amount }) => !amount.isZero());
  return (
    <View style={styles.totals}>
      {steps.length > 0 ? <Step label="Subtotal" amount={formatCLP(subtotalGross)} /> : null}
      {steps.map(({ label, amount }) => (
        <Step
          key={label}
          label={label}
          amount={amount.isNegative() ? `− ${formatCLP(amount.abs())}` : formatCLP(amount)}
          color={amount.isNegative() ? colors.warning : undefined}
        />
      ))}
      <View style={styles.total}>
        <Text style={styles.strong}>Total</Text>
        {discount ? (
          <LinePill {...discount} icon={BadgePercent} active={discountAmt.greaterThan(0)} />
        ) : null}
        <Text aria-live="polite" style={[styles.amount, tabularNums]}>
          {formatCLP(lowered ?? total)}
        </Text>
      </View>
    </View>
  );
}

type StepProps = { label: string; amount: string; color?: string };

const Step = ({ label, amount, color = colors.textMuted }: StepProps) => (
  <View accessible style={styles.step}>
    <Text variant="caption" style={{ color }}>
      {label}
    </Text>
    <Text variant="caption" style={[tabularNums, { color }]}>
      {amount}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  totals: { gap: space.xs },
  step: { flexDirection: 'row', justifyContent: 'space-between', gap: space.md },
  // An amount that is too long for the rest of the line has the next one to itself.
  total: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.md },
  strong: { fontWeight: font.weight.bold },
  amount: {
    flexGrow: 1,
    textAlign: 'right',
    fontSize: font.size.xl,
    fontWeight: font.weight.black,
  },
});
