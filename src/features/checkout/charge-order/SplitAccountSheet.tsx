import { CheckoutProblem } from '../CheckoutProblem';
import { SplitSheet } from '../split/SplitSheet';
import { type AccountSplit, useAccountSplit } from './useAccountSplit';

type SplitAccountSheetProps = AccountSplit & {
  /** Not all of it is paid. */
  onClose: () => void;
};

/** Several tenders for an account that the server has already. */
export function SplitAccountSheet({ onClose, ...account }: SplitAccountSheetProps) {
  const { form, isCharging } = useAccountSplit(account);
  return (
    <SplitSheet
      form={form}
      tender={account.tender}
      total={account.total}
      waiterId={account.sale.waiterId}
      isProcessing={isCharging}
      problem={<CheckoutProblem checkout={{ error: form.error, joinTablePrompt: false }} />}
      onClose={onClose}
    />
  );
}
