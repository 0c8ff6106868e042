/*
 * Connects the PIN panel for a price override to the approval of the dialog: phase and error come
 * from it, while the PIN and a cancel go back to it.
 */
import { ApprovalPinPanel } from '@/domain/sales/approvals/ApprovalPinPanel';
import { priceText } from '@/domain/sales/approvals/approvedTexts';
import type { PriceApproval } from './usePriceApproval';

type PriceApprovalPanelProps = {
  productName: string;
  approval: PriceApproval;
  onApproved: () => void;
};

/**
 * What to do once approved travels along with the PIN, so this panel never confirms by itself.
 */
export const PriceApprovalPanel = ({
  productName,
  approval,
  onApproved,
}: PriceApprovalPanelProps) => (
  <ApprovalPinPanel
    action="POS_OVERRIDE_PRICE"
    subtitle="Precio abierto: un gerente debe autorizar con su PIN."
    subject={priceText(productName, approval.amount ?? 0)}
    isVerifying={approval.pinPhase === 'verifying'}
    error={approval.pinError}
    onSubmit={(pin, approverUserId) => approval.submitPin(pin, approverUserId, onApproved)}
    onCancel={approval.cancelPin}
  />
);
