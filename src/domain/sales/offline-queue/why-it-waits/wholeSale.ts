import { hasPermission } from '@/core/permissions/grants';
import type { PermissionKey } from '@/core/permissions/permissionKeys';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { isLargeDiscount } from '../../cart/largeDiscount';
import { isTakenByOther, whoCharges } from '../../payments/whoCharges';
import type { QueuedSale } from '../storage/queuedSale';
import type { BranchRules } from './branchRules';
import { othersMoney } from './refuseOthersMoney';
import { SaleWaits } from './SaleWaits';
import { discountOf, sumOfDishes } from './unpaidOrder';
import { discountNeedsManager, tenderGone } from './whyItWaits';

/**
 * A paid sale goes up whole or not at all: an order that arrives without its money is charged again, or
 * cancelled. So whatever would stop it halfway is found out before. Answers the sale as it can be sent.
 */
export function wholeSale(sale: QueuedSale, rules: BranchRules, isApproved: boolean): QueuedSale {
  const { settings, methodIds = [] } = rules;
  const { user } = useCurrentUserStore.getState();
  const { order, takenBy, payments } = sale;
  const most = Math.max(...payments.map(({ amount }) => amount));
  const seller = { id: user?.id, userType: user?.userType, settings };
  const others = whoCharges(seller, { amount: most });
  if (others) throw new SaleWaits(`${others}: sube cuando entre en este equipo`);

  const gone = payments.find(({ paymentMethodId }) => !methodIds.includes(paymentMethodId));
  if (gone && methodIds.length > 0) throw tenderGone(sale, gone);

  refuseDiscount(sale, settings, isApproved);

  if (!order || !user || !isTakenByOther(seller, order.waiterId)) return sale;
  // Nobody charges a colleague's order here, so that of a sale that was taken over is the sender's own.
  if (takenBy) return { ...sale, order: { ...order, waiterId: user.id } };
  throw othersMoney(sale);
}

function refuseDiscount(sale: QueuedSale, settings: BranchRules['settings'], isApproved: boolean) {
  const { branchId, adjustments } = sale;
  const discount = adjustments.find(({ type }) => type === 'DISCOUNT');
  const { permissions, activeBranchId } = useCurrentUserStore.getState();
  const may = (key: PermissionKey) => hasPermission(permissions, key, branchId ?? activeBranchId);
  if (!discount || may('POS_APPLY_LARGE_DISCOUNT')) return;
  if (!may('POS_APPLY_DISCOUNT')) {
    throw new SaleWaits('Tiene un descuento: sube cuando entre alguien que pueda hacerlos');
  }
  const base = sumOfDishes(sale).toNumber();
  if (!isApproved && isLargeDiscount(settings, base, discountOf(sale))) {
    throw discountNeedsManager();
  }
}
