/**
 * Records cash put into or taken out of a till; type tells the direction.
 */
export type CashMovement = {
  id: string;
  tenantId: string;
  /** The till. */
  sessionId: string;
  type: 'CASH_IN' | 'CASH_OUT';
  amount: string;
  reason: string | null;
  paymentMethodName: string | null;
  createdAt: string;
};
