import { buildCustomerChatUrl } from '@/domain/orders/online/customerChat';
import {
  canChargeOnlineBalance,
  canPrintOnlinePickupQr,
} from '@/domain/orders/online/onlineOrderActions';
import { isFutureScheduledOrder } from '@/domain/orders/online/scheduledOrder';
import type { OnlineOrder } from '@/domain/orders/online/types';
import type { useOnlineOrderProgress } from '@/domain/orders/online/useOnlineOrderProgress';
import { scannedOnlineOrderAction } from '@/domain/sales/scanning/scannedOrderAction';
import { isAwaitingTransfer } from '../online/awaitingTransfer';

export type OnlineOrderAction =
  | 'accept'
  | 'collect'
  | 'confirm-transfer'
  | 'advance'
  | 'charge'
  | 'complete'
  | 'assign-courier'
  | 'print'
  | 'reject'
  | 'cancel'
  | 'refund'
  | 'chat';

/** What an order offers: one main button, and the rest as rows in their order. */
type ActionPlan = { main: OnlineOrderAction | null; others: readonly OnlineOrderAction[] };

type Rights = {
  /** ONLINE_ORDER_VALIDATE */
  canValidate: boolean;
  /** POS_CREATE_ORDER */
  canSell: boolean;
  /** ONLINE_ORDER_REJECT */
  canReject: boolean;
  /** POS_REFUND */
  canRefund: boolean;
};

/** Of an order that nobody has accepted yet. Whether it has expired is up to the server. */
export function pendingPlan(
  order: OnlineOrder,
  { canValidate, canSell, canReject }: Omit<Rights, 'canRefund'>,
  now: number,
  /** The branch wants it paid before its kitchen has it. */
  isPaidFirst = false,
): ActionPlan {
  const print = canValidate && canPrintOnlinePickupQr(order);
  if (isFutureScheduledOrder(order, now)) {
    return { main: null, others: offered({ print, reject: canReject }) };
  }
  const isPrepaid = canValidate && canSell && scannedOnlineOrderAction(order) === 'prepay';
  // At a kiosk the customer stands at the till; at a table they are served first, unless the branch wants it otherwise.
  const paysNow = isPrepaid && (isPaidFirst || order.channel === 'KIOSK');
  const isAwaited = isAwaitingTransfer(order);
  // Whoever can't charge it may only let it through as what it is: unpaid.
  const isHeld = isPaidFirst && !isAwaited && !paysNow;
  const approval = isAwaited ? 'confirm-transfer' : paysNow ? 'collect' : 'accept';
  return {
    main: canValidate && !isHeld ? approval : null,
    others: offered({
      collect: isPrepaid && !paysNow,
      accept: paysNow || (isHeld && canValidate),
      print,
      reject: canReject,
      chat: !isAwaited && buildCustomerChatUrl(order) !== null,
    }),
  };
}

type Progress = Pick<
  ReturnType<typeof useOnlineOrderProgress>,
  'canAdvance' | 'nextLabel' | 'balanceDue' | 'canComplete' | 'canCancel' | 'isPaidAhead'
>;

/** Of an order that is a sale by now, or was turned down. */
export function acceptedPlan(
  order: OnlineOrder,
  progress: Progress & { needsCourier?: boolean },
  { canValidate, canSell, canRefund }: Omit<Rights, 'canReject'>,
  now: number,
): ActionPlan {
  const isDue = !isFutureScheduledOrder(order, now);
  const advance = isDue && progress.canAdvance && progress.nextLabel !== null;
  const charge = isDue && canChargeOnlineBalance(canSell, progress.balanceDue);
  const complete = isDue && progress.canComplete;
  const [main = null, ...rest] = offered({ advance, charge, complete });
  const others = [
    ...rest,
    ...offered({
      'assign-courier': isDue && progress.needsCourier,
      print: canValidate && canPrintOnlinePickupQr(order),
      cancel: progress.canCancel,
      // What is paid can't be cancelled: its money has to go back.
      refund: progress.isPaidAhead && canRefund,
    }),
  ];
  const hasMore = main !== null || others.length > 0;
  const chat = hasMore && buildCustomerChatUrl(order) !== null;
  return { main, others: [...others, ...offered({ chat })] };
}

const offered = (choices: Partial<Record<OnlineOrderAction, boolean | undefined>>) =>
  (Object.keys(choices) as OnlineOrderAction[]).filter((action) => choices[action]);
