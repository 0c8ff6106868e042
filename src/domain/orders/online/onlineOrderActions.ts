import type { OnlineOrder } from './types';

const CLOSED_ONLINE: readonly unknown[] = ['DELIVERED', 'CANCELLED'];
const CLOSED_SALE: readonly unknown[] = [
  'COMPLETED',
  'CANCELLED',
  'VOIDED',
  'REFUNDED',
  'DELIVERED',
];

/** The code with which a customer picks up what is not handed over yet. */
export const canPrintOnlinePickupQr = ({
  diningMode,
  status,
  posOrderStatus,
}: Pick<OnlineOrder, 'diningMode' | 'status' | 'posOrderStatus'>) =>
  diningMode === 'TAKEAWAY' &&
  !CLOSED_ONLINE.includes(status) &&
  !CLOSED_SALE.includes(posOrderStatus);

/** The balance has to be plain decimal text above 0: nothing else is charged. */
export const canChargeOnlineBalance = (isAllowed: boolean, balance: unknown) =>
  isAllowed &&
  typeof balance === 'string' &&
  /^\d+(\.\d+)?$/.test(balance) &&
  /[1-9]/.test(balance);
