import { formatCLP } from '@/core/money/money';
import { isSameSum } from '@/domain/sales/checkout/payment/refuseOtherTotal';
import { type Account, sumOnPaper, usePrintedBills } from '@/domain/sales/payments/printedBills';
import { Text } from '@/ui';
import { colors } from '@/ui/tokens';

type OtherSumNoteProps = {
  /** What is charged, as it is now. */
  accounts: readonly Account[];
  /** What was on the screen when somebody pressed to charge it; null where that says nothing any more. */
  pressed: number | null;
};

/**
 * Guests have heard or read another sum: a promotion has begun or ended since, or a colleague has changed the
 * account. Whoever charges it tells them before they pay.
 */
export function OtherSumNote({ accounts, pressed }: OtherSumNoteProps) {
  const onPaper = usePrintedBills((printed) => sumOnPaper(printed, accounts));
  const due = accounts.reduce((sum, account) => sum + account.due, 0);
  const before =
    (!isSameSum(onPaper, due) && `La precuenta impresa decía ${formatCLP(onPaper)}`) ||
    (pressed !== null && !isSameSum(pressed, due) && `En pantalla eran ${formatCLP(pressed)}`);
  if (due < 1 || !before) return null;
  return (
    <Text role="alert" style={{ color: colors.warning, textAlign: 'center' }}>
      {`Ahora son ${formatCLP(due)}. ${before}: avisale al cliente.`}
    </Text>
  );
}
