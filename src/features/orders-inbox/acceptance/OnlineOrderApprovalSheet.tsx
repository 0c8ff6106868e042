/*
 * Shows the panel for a manager's PIN while an acceptance waits for one, and nothing otherwise.
 * usePinStep turns the acceptance's approval into the panel's props; a refusal is explained in the
 * panel, and an answer that never came in a toast.
 */
import { approvalPinErrorText } from '@/core/errors/approvalErrors';
import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { useOnlineOrder } from '@/domain/orders/online/onlineOrderQueries';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { ApprovalPinPanel } from '@/domain/sales/approvals/ApprovalPinPanel';
import { usePinStep } from '@/domain/sales/approvals/usePinStep';
import { FormSheet } from '@/ui';
import { type OnlineOrderAcceptance, UNANSWERED } from './useOnlineOrderAcceptance';

/** Asks for a manager's PIN whenever an acceptance needs one. */
export function OnlineOrderApprovalSheet({ acceptance }: { acceptance: OnlineOrderAcceptance }) {
  const { isAsking, panel } = usePinStep(acceptance.approval, {
    explain,
    showUnheard: () => addToast(UNANSWERED),
  });
  // Several orders may be on their way, but the PIN asked for belongs to the first of them. The
  // hook stands above the early return, as hooks must run at every render.
  const { data: order } = useOnlineOrder(isAsking ? acceptance.acceptingIds[0] : null);
  if (!isAsking) return null;
  return (
    <FormSheet title="Aprobar pedido" description={order && nameOf(order)} onClose={panel.onCancel}>
      <ApprovalPinPanel
        {...panel}
        action="ONLINE_ORDER_APPROVE"
        subtitle="Este pedido necesita la autorización de un gerente antes de enviarse a cocina."
      />
    </FormSheet>
  );
}

/**
 * Empty parts go together with their separator: code A12, no customer and 8500 give "#A12 ·
 * $8.500".
 */
const nameOf = ({ shortCode, customerName, total }: OnlineOrder) =>
  [shortCode && `#${shortCode}`, customerName, formatCLP(total)].filter(Boolean).join(' · ');

const explain = (error: unknown) =>
  approvalPinErrorText(error, 'No se pudo autorizar. Verifica el PIN y vuelve a intentar.');
