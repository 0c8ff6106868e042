import { formatCLP, toDecimal } from '@/core/money/money';
import { isSwitchedOn } from '@/domain/branches/isSwitchedOn';
import type { BranchSettings } from '@/domain/branches/types';

/** Whoever is about to take money. What is missing, nobody has read yet. */
export type Seller = {
  id?: string;
  userType?: string;
  /** Whether their role sells at all. */
  mayCharge?: boolean;
  /** Those of the branch. */
  settings?: BranchSettings;
  /** The till that they would sell on; null without any. */
  till?: object | null;
};

export type Charge = {
  /** Of one payment, without the tip. */
  amount: number;
  /** Who took the order. Null or missing where only the service knows. */
  waiterId?: string | null;
};

type Rule = (seller: Seller, charge: Charge) => string | null;

/** Everybody else counts as a manager, as they do for the service. */
const isOfStaff = ({ userType = '' }: Seller) =>
  ['CASHIER', 'WAITER', 'COOK', 'RIDER'].includes(userType);

/** Where nobody charges what others took, and those take no money or have gone home, it waits for this switch. */
const CHARGED_BY_ALL = '“Cobrar órdenes de otro cajero”';

/**
 * Everything that keeps somebody from taking money: of a cart, an account, a part or a table, before a web
 * order is made, and without network. Each says whom that is left to.
 *
 * Who has clocked in is known to the service alone, which takes no order of anybody else. What a large
 * discount or a typed price needs is asked for with the order, before there is anything to pay.
 */
const RULES: readonly Rule[] = [
  ({ mayCharge = true }) => (mayCharge ? null : 'Cobra quien puede crear órdenes'),

  ({ userType, settings }) => {
    if (userType !== 'WAITER' || isSwitchedOn(settings, 'allowWaiterCharge')) return null;
    return isSwitchedOn(settings, 'allowCrossCashierSettlement')
      ? 'En esta sucursal cobra quien maneja la caja'
      : `Lo cobra la caja cuando un encargado active ${CHARGED_BY_ALL}`;
  },

  // Where each cashier has a till of their own, somebody else's may be open.
  ({ till, settings }) =>
    till === null && settings?.requiresOpenSession && !settings.allowMultipleOpenSessions
      ? 'La caja está cerrada: cobra quien la abra'
      : null,

  (seller, { waiterId }) =>
    isTakenByOther(seller, waiterId)
      ? `En esta sucursal cobra cada venta quien la tomó, o un encargado que antes active ${CHARGED_BY_ALL}`
      : null,

  (seller, { amount }) => {
    const from = seller.settings?.posCompleteApprovalThreshold;
    const isFree = from == null || from === '' || toDecimal(amount).lessThan(from);
    if (isFree || !isOfStaff(seller)) return null;
    return Number(from) > 0
      ? `Desde ${formatCLP(from)} cobra un encargado`
      : 'En esta sucursal cobra un encargado';
  },
];

/**
 * Says whom a payment is left to that the seller may not take; null where they may. What the device has read
 * may be old: `refuseOthersCharge` asks again.
 */
export function whoCharges(seller: Seller, charge: Charge): string | null {
  for (const rule of RULES) {
    const others = rule(seller, charge);
    if (others) return others;
  }
  return null;
}

/** Whether only the person who took the order may charge it, and that is somebody else. */
export const isTakenByOther = ({ id, settings }: Seller, waiterId: string | null | undefined) =>
  !isSwitchedOn(settings, 'allowCrossCashierSettlement') && waiterId != null && waiterId !== id;
