/*
 * Renders the pickup review next to the approval, charge and prepay sheets it can lead to, and
 * wires each to its part of one `review` object, without any state of its own.
 */
import { CollectPrepaySheet } from '../acceptance/CollectPrepaySheet';
import { OnlineOrderApprovalSheet } from '../acceptance/OnlineOrderApprovalSheet';
import { PickupReviewSheet } from './PickupReviewSheet';
import { ScannedOrderChargeSheet } from './ScannedOrderChargeSheet';
import type { PickupReview } from './usePickupReview';

/**
 * `onCollected` serves the prepay sheet alone; a scanned sale that gets paid ends in
 * `review.finishScannedOrder`.
 */
type PickupReviewSheetsProps = { review: PickupReview; onCollected: () => void };

/** The review and whatever it leads to. */
export const PickupReviewSheets = ({ review, onCollected }: PickupReviewSheetsProps) => (
  <>
    <PickupReviewSheet
      order={review.order}
      action={review.action}
      isProcessing={review.isProcessing}
      onClose={review.close}
      onPrimaryAction={() => void review.primaryAction()}
    />
    <OnlineOrderApprovalSheet acceptance={review.acceptance} />
    <ScannedOrderChargeSheet
      scannedOrder={review.scannedOrder}
      onDismiss={review.dismissScannedOrder}
      onPaid={review.finishScannedOrder}
    />
    <CollectPrepaySheet
      order={review.prepayOrder}
      onClose={review.dismissPrepay}
      onCollected={onCollected}
    />
  </>
);
