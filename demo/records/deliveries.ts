export type Courier = {
  id: string;
  tenantId: string;
  branchId: string;
  /** The person's place in the business; null for somebody who does not sign in. */
  memberId: string | null;
  name: string;
  email: string;
  vehicleType: string | null;
  status: 'AVAILABLE' | 'BUSY' | 'OFFLINE';
};

export type DeliveryAssignment = {
  id: string;
  tenantId: string;
  branchId: string;
  posOrderId: string;
  courierId: string | null;
  status: 'PENDING' | 'ASSIGNED' | 'PICKED_UP' | 'EN_ROUTE' | 'DELIVERED' | 'FAILED' | 'CANCELLED';
  assignedAt: string | null;
  /** What the customer paid in cash at the door. */
  cashCollected: string;
  /** What the courier gets for the trip. */
  payout: string;
  settledAt: string | null;
};

/** How a branch delivers. Its id is the branch's. */
export type DeliveryConfig = {
  id: string;
  /** In pesos. */
  fee: number | null;
};
