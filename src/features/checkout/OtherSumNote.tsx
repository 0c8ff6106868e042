import { formatCLP } from '@/core/money/money';
import { isSameSum } from '@/domain/sales/checkout/payment/refuseOtherTotal';
import {
  type Account,
  otherSumsOnPaper,
  usePrintedBills,
} from '@/domain/sales/payments/printedBills';
import { Text } from '@/ui';
import { colors } from '@/ui/tokens';

type OtherSumNoteProps = {
  /** What is charged, as it is now. Where that is more than one account, each has a label. */
  accounts: readonly (Account & { label?: string })[];
  /** What was on the screen when somebody pressed to charge it; null where that says nothing any more. */
  pressed: number | null;
};

/**
 * Guests have heard or read another sum: a promotion was switched on or off since, or a colleague has changed the
 * account. Whoever charges it tells them before they pay.
 */
export function OtherSumNote({ accounts, pressed }: OtherSumNoteProps) {
  const printed = usePrintedBills();
  const due = accounts.reduce((sum, account) => sum + account.due, 0);
  const isOtherOnScreen = pressed !== null && !isSameSum(pressed, due);
  const before =
    textOnPaper(otherSumsOnPaper(printed, accounts)) ||
    (isOtherOnScreen && `En pantalla eran ${formatCLP(pressed)}`);
  if (due < 1 || !before) return null;
  return (
    <Text role="alert" style={{ color: colors.warning, textAlign: 'center' }}>
      {`Ahora son ${formatCLP(due)}. ${before}: avisale al cliente.`}
    </Text>
  );
}

const textOnPaper = (bills: OtherSumNoteProps['accounts']) =>
  bills
    .map(({ label, due }, index) => {
      const sum = formatCLP(due);
      if (index > 0) return `la de la ${label}, ${sum}`;
      return `La precuenta ${label ? `de la ${label}` : 'impresa'} decía ${sum}`;
    })
    .join('; ');
