import type { StoreApi } from 'zustand';
import { approvalPinErrorText } from '@/core/errors/approvalErrors';
import { hapticError } from '@/core/haptics/haptics';
import { requestApprovalToken } from '../../approvals/approvalQueries';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { sentDiscount } from '../../cart/sentDiscount';
import { knownSale } from '../sale-record/currentSale';
import { isOthersToo } from '../sale-record/standing';
import { type ApprovalAsker, type CheckoutState, NO_APPROVAL } from './checkoutState';

/** What waits for the PIN of a manager, and the sheet that it was pressed on. */
export type ApprovalRequest = {
  asker: ApprovalAsker;
  resume: () => Promise<boolean>;
  /** Where it ends without the discount that nobody approves. Answers whether it did. */
  endWithout?: () => Promise<boolean>;
};

/** The approval of the cart's large discount. It resumes the operation that asked for it. */
export function createCheckoutApproval({ getState, setState }: StoreApi<CheckoutState>) {
  let waiting: ApprovalRequest | null = null;

  return {
    request(next: ApprovalRequest) {
      hapticError();
      waiting = next;
      setState({ ...NO_APPROVAL, approvalAsker: next.asker });
    },

    async submitPin(pin: string, approverUserId?: string): Promise<boolean> {
      const asked = waiting;
      if (!asked || getState().isVerifyingPin) return false;
      const { discount, subtotal, setDiscountApprovalToken } = useActiveOrderStore.getState();
      if (!discount) {
        setState({
          approvalError:
            'Este código no corresponde a ningún descuento del carrito. Cancelá y revisá qué acción pidió la autorización.',
        });
        return false;
      }
      setState({ isVerifyingPin: true, approvalError: null });
      const sale = knownSale();
      const { mode, value } = sentDiscount(discount, subtotal(), {
        isOthersToo: sale && isOthersToo(sale),
        isPaidLater: asked.asker === 'save',
      });
      try {
        const { approvalToken } = await requestApprovalToken({
          action: 'POS_APPLY_LARGE_DISCOUNT',
          pin,
          approverUserId,
          context: { mode, value },
        });
        if (waiting !== asked) return false;
        setDiscountApprovalToken(approvalToken);
      } catch (error) {
        if (waiting === asked) {
          setState({ isVerifyingPin: false, approvalError: approvalPinErrorText(error) });
        }
        return false;
      }
      waiting = null;
      setState(NO_APPROVAL);
      return asked.resume();
    },

    /** Answers whether what had asked for the approval has come to its end without it. */
    async cancel(): Promise<boolean> {
      const asked = waiting;
      waiting = null;
      setState(NO_APPROVAL);
      return (await asked?.endWithout?.()) ?? false;
    },
  };
}
