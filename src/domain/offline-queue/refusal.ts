/** By which the server tells that it has a write already, or has no more use for it. */
const DONE_CONFLICTS = [
  'ORDER_DUPLICATE_OFFLINE_ID',
  'PAYMENT_DUPLICATE_OFFLINE_ID',
  'PAYMENT_NOT_PENDING',
  'POS_ORDER_CLOSED',
];

type FailedRequest = {
  status?: number;
  response?: { status: number };
  errorCode?: string;
  code?: string;
  orderId?: string;
  paymentId?: string;
};

/** What a failed request tells: no status means that no answer came. */
export function refusalOf(error: unknown) {
  const failed: FailedRequest = Object(error);
  const status = failed.status ?? failed.response?.status;
  const conflict = status === 409 ? (failed.errorCode ?? failed.code) : undefined;
  return {
    status,
    conflict,
    isDone: conflict !== undefined && DONE_CONFLICTS.includes(conflict),
    /** The record that the server already has, when it names it. */
    orderId: failed.orderId,
    paymentId: failed.paymentId,
  };
}
