import { useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import { isApprovalRequiredError } from '@/core/errors/approvalErrors';
import { errorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { randomId } from '@/core/offline-ids/offlineIds';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { hasUnheard } from '@/core/writes/unanswered';
import { discountText } from '@/domain/sales/approvals/approvedTexts';
import { usePinApproval } from '@/domain/sales/approvals/usePinApproval';
import { discountTarget, lineDiscountMutation } from '../line-discount/lineDiscountMutation';
import { type OwedAgain, readOwedAgain } from './findOwedAgain';
import { noteRefundDiscount } from './refundDiscounts';

/**
 * Only for `refundsAreOwedAgain`. Takes off an order what its guests got back and don't pay any more, with the PIN that
 * this may need.
 */
export function useTakeOff(
  orderId: string,
  { owed, total }: OwedAgain,
  onDone: () => void,
  /** Others have charged it meanwhile, or some of it: nothing was taken off. */
  onChanged: (now: OwedAgain | null) => void,
) {
  const approval = usePinApproval('POS_APPLY_LARGE_DISCOUNT');
  const { mutateAsync: send } = useMutation(lineDiscountMutation);
  const [offlineId] = useState(randomId);
  const { run, isRunning } = useOneAtATime();
  const discount = { mode: 'FIXED', value: owed } as const;

  async function takeOff(approvalToken?: string) {
    const headers = approvalToken ? { 'X-Approval-Token': approvalToken } : undefined;
    try {
      // One without an answer may be the reason why less is owed.
      if (!hasUnheard(discountTarget({ orderId }))) {
        const now = await readOwedAgain(orderId);
        if (now?.owed !== owed) return onChanged(now);
      }
      await send({ ...discount, orderId, reason: 'Reembolso', offlineId, headers });
      noteRefundDiscount(orderId, owed);
      onDone();
    } catch (error) {
      if (approvalToken || !isApprovalRequiredError(error)) addToast(errorToast(error));
      else {
        approval.ask({
          context: discount,
          subject: discountText({ amount: owed, base: total }),
          onApproved: (token) => void run(() => takeOff(token)),
        });
      }
    }
  }
  return { approval, isPending: isRunning, takeOff: () => void run(takeOff) };
}
