import { hasAnyPermission } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { LoyaltyDraft } from '@/domain/guests/loyalty/loyaltyDraft';
import { SaleProblem } from '../../SaleProblem';
import type { SaleProgress } from '../sale-record/types';

/** Somebody else may have entered the guest's points. The service would refuse them once the order is made. */
export function refuseOthersPoints(
  { redemption }: Pick<SaleProgress, 'redemption'>,
  { loyaltyDraft }: { loyaltyDraft: LoyaltyDraft },
) {
  const { permissions, activeBranchId } = useCurrentUserStore.getState();
  const mayRedeem = hasAnyPermission(permissions, ['LOYALTY_REDEEM'], activeBranchId);
  if (redemption || mayRedeem || !loyaltyDraft.intent) return;
  throw new SaleProblem(
    'Esta venta canjea puntos, y vos no podés canjearlos. Quitá el canje en «Opciones adicionales», o pedile a quien lo puso que termine la venta.',
  );
}
