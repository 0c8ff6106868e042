/*
 * Mounts the sheets that lie over the charge sheet. Four of them follow `open`, which the parent
 * holds, so one at most is up at a time. The other two follow the checkout's own state, and can
 * appear whatever `open` says: the question of who holds some money, and the approval of a
 * discount.
 */
import type { PosCheckout } from '@/domain/sales/checkout/usePosCheckout';
import { DiscountSheet } from '@/domain/sales/discounts/DiscountSheet';
import { ScanCameraSheet } from '@/ui';
import { DiscountApprovalSheet } from '../../DiscountApprovalSheet';
import { LoyaltyRedeemSheet } from '../../loyalty/LoyaltyRedeemSheet';
import { SplitPaymentSheet } from '../../split/SplitPaymentSheet';
import type { ChargeTotals } from '../useChargeTotals';
import { PromotionsMissingNote } from './PromotionsMissingNote';
import { WhoTookItSheet } from './WhoTookItSheet';

export type SecondarySheet = 'split' | 'scanner' | 'discount' | 'loyalty' | null;

type ChargeSecondarySheetsProps = {
  open: SecondarySheet;
  onClose: () => void;
  checkout: PosCheckout;
  totals: Pick<ChargeTotals, 'total' | 'maxLoyaltyCredit' | 'promotion'>;
  /** The sale is made. */
  onDone: () => void;
};

/** What opens on top of the charge sheet. */
export function ChargeSecondarySheets({
  open,
  onClose,
  checkout,
  totals: { total, maxLoyaltyCredit, promotion },
  onDone,
}: ChargeSecondarySheetsProps) {
  const { moneyQuestion } = checkout;
  // A scanned code gets the same capitals as a typed one. It answers `true` for whatever text was
  // read, as the card itself is not looked up here.
  async function takeGiftCard(text: string) {
    checkout.setGiftCardCode(text.trim().toUpperCase());
    return true;
  }
  // Split, discount and loyalty are mounted only while open, so their local state starts anew each
  // time. The scanner stays mounted and is told through `visible`.
  return (
    <>
      {open === 'split' && (
        <SplitPaymentSheet
          checkout={checkout}
          total={total}
          note={<PromotionsMissingNote promotion={promotion} />}
          onClose={onClose}
          onDone={onDone}
        />
      )}
      <ScanCameraSheet visible={open === 'scanner'} onClose={onClose} onScan={takeGiftCard} />
      {open === 'discount' && <DiscountSheet onClose={onClose} />}
      {open === 'loyalty' && (
        <LoyaltyRedeemSheet
          identifier={checkout.loyaltyIdentifier}
          onChangeIdentifier={checkout.setLoyaltyIdentifier}
          maxCredit={maxLoyaltyCredit}
          draft={checkout.loyaltyDraft}
          onChangeDraft={checkout.setLoyaltyDraft}
          onClose={(isAnswered) => {
            // The sale waits for that.
            if (!isAnswered) checkout.settleLoyaltyIdentifier();
            // Closes with or without an answer. The identifier is settled first when there was
            // none.
            onClose();
          }}
        />
      )}
      {moneyQuestion && (
        <WhoTookItSheet
          sum={moneyQuestion.sum}
          colleague={moneyQuestion.colleague.name}
          onAnswer={(isColleague) => void moneyQuestion.answer(isColleague)}
          onClose={checkout.forgetMoneyQuestion}
        />
      )}
      {checkout.approvalAsker === 'charge' && <DiscountApprovalSheet checkout={checkout} />}
    </>
  );
}
