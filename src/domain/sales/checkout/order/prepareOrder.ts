import { isApprovalRequiredError } from '../../approvals/approvalErrors';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { refuseOtherBase } from '../payment/refuseOtherTotal';
import { refuseIfPaid } from '../payment/tellThatPaid';
import { SaleProblem } from '../SaleProblem';
import type { SaleProgress } from '../sale-record/types';
import { createOrder } from './createOrder';
import { applyExtras, discountOrder } from './orderBenefits';
import { knownDue } from './serverOrder';
import type { Sold } from './types';

/** Where to get an approval that the charge sheet's PIN panel doesn't give. */
export const APPROVAL_OTHER_ACTION_COPY = {
  create:
    'Un producto con precio abierto necesita la autorización de un encargado. Autorizalo desde el producto en el carrito y reintentá el cobro.',
  extras:
    'El canje de puntos necesita la autorización de un encargado. Quitá el canje o pedile que lo autorice, y reintentá el cobro.',
};

export type PreparedOrder = {
  orderId: string;
  payable: number;
  /** Its record, for whoever pays the order. */
  sale: SaleProgress;
};

export type PrepareOptions = {
  skipExtras?: boolean;
  joinExisting?: boolean;
  /** What the screen shares out among several tenders, before their surcharges. */
  shownBase?: number;
};

/** Makes the cart an order that can be charged. Steps that succeeded before are not sent again. */
export async function prepareOrder(
  sale: SaleProgress,
  sold: Sold,
  { skipExtras, joinExisting, shownBase }: PrepareOptions,
): Promise<PreparedOrder> {
  const orderId = await createOrder(sale, sold, joinExisting).catch(explainApproval('create'));
  if (!sale.isPaid) {
    await discountOrder(sale, sold, orderId);
    if (!skipExtras) await applyExtras(sale, sold, orderId).catch(explainApproval('extras'));
  }
  const payable = await knownDue(sale, orderId);
  if (shownBase !== undefined && !sale.isPaid) {
    await refuseIfPaid(sale, orderId, payable);
    refuseOtherBase(sale, shownBase);
  }
  return { orderId, payable, sale };
}

const explainApproval = (step: keyof typeof APPROVAL_OTHER_ACTION_COPY) => (error: unknown) => {
  if (!isApprovalRequiredError(error)) throw error;
  // The approval of a typed price is used up or too old. Without it, the product's dialog asks for one.
  if (step === 'create') useActiveOrderStore.getState().setOverridePriceApprovalToken(null);
  throw new SaleProblem(APPROVAL_OTHER_ACTION_COPY[step]);
};
