import type { ServerAmount } from '../types';

/** Somebody of the business who takes orders to customers. */
export type Courier = {
  id: string;
  name?: string | null;
  email?: string | null;
  /** In the courier's own words. */
  vehicleType?: string | null;
  status: 'AVAILABLE' | 'BUSY' | 'OFFLINE';
};

/** One delivery of one order. */
export type DeliveryAssignment = {
  id: string;
  status: 'PENDING' | 'ASSIGNED' | 'PICKED_UP' | 'EN_ROUTE' | 'DELIVERED' | 'FAILED' | 'CANCELLED';
  /** Null while the order waits for any courier to take it. */
  courierId: string | null;
  courierName: string | null;
  orderNumber: number | null;
  deliveryAddress: string | null;
  assignedAt: string | null;
};

/** What is open between the business and one courier. */
export type CourierSettlementPreview = {
  deliveries: number;
  cashCollected: ServerAmount;
  /** For the trips. */
  payoutOwed: ServerAmount;
  /** What the courier hands over; below zero, what the business pays. */
  netAmount: ServerAmount;
};

export type CourierSettlementResult = {
  preview: CourierSettlementPreview;
  /** Whether money had to leave the till for it, and whether that is in the till's books. */
  payout: { required: boolean; recorded: boolean; reason: string | null };
};
