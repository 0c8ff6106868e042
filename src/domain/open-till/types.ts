import type { ServerAmount } from '@/domain/orders/types';

/** One cash drawer's working period, as the server keeps it. */
export type PosSession = {
  id: string;
  locationId: string;
  /** Whose till it is; where that is missing, whoever opened it. */
  userId: string | null;
  openedBy: string;
  status: 'OPEN' | 'CLOSED';
  openedAt: string;
  closedAt: string | null;
  openingFloat: ServerAmount;
  /** Empty where the cashier counts without knowing it. */
  expectedCash: ServerAmount | null;
  countedCash: ServerAmount | null;
  /** Counted minus expected. */
  difference: ServerAmount | null;
  closingNotes: string | null;
};

export type SessionExpectedCash = {
  /** What should be in the drawer now. */
  expectedCash: ServerAmount;
  /** The cashier counts without seeing the expected cash. */
  blind: boolean;
  openingFloat: ServerAmount;
  cashIn: ServerAmount;
  cashOut: ServerAmount;
};

export type SessionPaymentBreakdown = {
  items: {
    paymentMethodId: string;
    name: string;
    type: string;
    count: number;
    total: ServerAmount;
  }[];
  totalCollected: ServerAmount;
  /** Neither the collected total nor the cash must be shown. */
  blind: boolean;
};

/** Money put into a drawer or taken out of it besides its sales. */
export type CashMovement = {
  id: string;
  type: CashMovementType;
  /** Positive: the type gives the direction. */
  amount: ServerAmount;
  reason: string | null;
  /** Cash where it is missing. */
  paymentMethodName: string | null;
  createdAt: string;
};

export type CashMovementType = 'CASH_IN' | 'CASH_OUT';
