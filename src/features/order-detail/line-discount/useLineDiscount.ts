import { useMutation } from '@tanstack/react-query';
import { useState } from 'react';
import { isApprovalRequiredError } from '@/core/errors/approvalErrors';
import { errorToast } from '@/core/errors/errorToast';
import { mayBeDone } from '@/core/errors/failedWrite';
import { EarlierWriteError } from '@/core/errors/NotSentError';
import { toDecimal } from '@/core/money/money';
import { type AddToastOptions, addToast } from '@/core/notices/addToast';
import { derivePaymentOfflineId, randomId } from '@/core/offline-ids/offlineIds';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { discountText } from '@/domain/sales/approvals/approvedTexts';
import { usePinApproval } from '@/domain/sales/approvals/usePinApproval';
import { typedDiscount } from '@/domain/sales/discounts/previewDiscount';
import { useDiscountFields } from '@/domain/sales/discounts/useDiscountFields';
import { earlierWriteToast } from '../earlierWriteToast';
import { lineDiscountMutation } from './lineDiscountMutation';

type OrderLine = {
  orderId: string;
  itemId: string;
  itemLineTotal: number;
  taken?: number;
};

const fullPrice = ({ itemLineTotal, taken = 0 }: OrderLine) =>
  toDecimal(itemLineTotal).plus(taken).toNumber();

/** A discount of one line, from its fields to the PIN that it may need. */
export function useLineDiscount(current: OrderLine, onApplied: () => void) {
  const [line, setLine] = useState(current);
  const { orderId, itemId, itemLineTotal, taken: earlier = 0 } = line;
  const fields = useDiscountFields(itemLineTotal, null, earlier);
  // What is typed stays meant for the line as it was then: the order may show this very discount before its answer.
  // One more of the dish makes it another line all the same.
  if (!fields.value && itemLineTotal !== current.itemLineTotal) setLine(current);
  else if (fullPrice(line) !== fullPrice(current)) {
    setLine({ ...line, itemLineTotal: toDecimal(fullPrice(current)).minus(earlier).toNumber() });
  }
  const approval = usePinApproval('POS_APPLY_LARGE_DISCOUNT');
  const { mutateAsync: send, isPending } = useMutation(lineDiscountMutation);
  const [firstId, setFirstId] = useState(randomId);
  const { run } = useOneAtATime();

  // The server takes percentages off the full price, and any number of pesos.
  const isInPesos = fields.mode === 'FIXED' || earlier > 0;
  const taken = isInPesos
    ? ({ mode: 'FIXED', value: fields.preview.amount } as const)
    : typedDiscount(fields.mode, fields.value);
  const canApply = fields.preview.isValid && !isPending;

  async function apply(approvalToken?: string) {
    const headers = approvalToken ? { 'X-Approval-Token': approvalToken } : undefined;
    // The server answers a known id without a look at the figure, so another one needs another id.
    const offlineId = derivePaymentOfflineId(firstId, `${taken.mode} ${taken.value}`);
    const discount = { ...taken, orderId, orderItemId: itemId, reason: fields.reason, headers };
    try {
      await send({ ...discount, offlineId });
      onApplied();
    } catch (error) {
      if (error instanceof EarlierWriteError) {
        // The server would answer the same again with the discount that it has.
        setFirstId(randomId());
        // Whoever only presses again wants the one that is there.
        fields.changeValue('');
      }
      if (approvalToken || !isApprovalRequiredError(error)) addToast(discountErrorToast(error));
      else {
        approval.ask({
          context: taken,
          subject: discountText({
            amount: fields.preview.amount,
            base: itemLineTotal,
            taken: earlier,
          }),
          onApproved: (token) => void run(() => apply(token)),
        });
      }
    }
  }

  return {
    fields,
    /** What the discount is taken off. */
    itemLineTotal,
    approval,
    isPending,
    canApply,
    apply: () => {
      if (canApply) void run(apply);
    },
  };
}

function discountErrorToast(error: unknown): AddToastOptions {
  if (error instanceof EarlierWriteError) return earlierWriteToast(error);
  const toast = errorToast(error);
  return mayBeDone(error) ? { ...toast, description: UNANSWERED } : toast;
}

const UNANSWERED =
  'No llegó la respuesta. Revisá la conexión y volvé a intentar: el descuento no se aplica dos veces.';
