import type { OnlineOrder } from '@/domain/orders/online/types';
import type { PosOrder, ServerAmount } from '@/domain/orders/types';
import type { PaymentBody } from '@/domain/sales/payments/paymentBody';

export type TableStatus = 'AVAILABLE' | 'OCCUPIED' | 'RESERVED' | 'CLEANING';

export type DiningTable = {
  id: string;
  /** Its number or name on the floor. */
  code: string;
  /** Tables of the same area form a zone of the floor. */
  area: string | null;
  seats: number;
  /** On screens, also that of the tables joined to it, and of guests whom the server doesn't count yet. */
  status: TableStatus;
  /** An inactive table is hidden from service. */
  isActive: boolean;
  locationId: string | null;
  /** Null until it was placed on the floor plan. */
  positionX: number | null;
  positionY: number | null;
  /** The table that it is joined to: guests sit at that one then. */
  mergedIntoTableId: string | null;
  /** Those of the tables that are joined to it. */
  joinedCodes?: readonly string[];
  qrToken?: string | null;
  /** Its lasting QR point, once it has one. */
  permanentId?: string | null;
  /** There while an account of its own holds the table: guests have ordered by its code. */
  managedVisit?: unknown;
  /** This device has saved an order for it that the server doesn't know yet. */
  hasUnsentOrder?: boolean;
  /** What its guests ordered by its code and nobody has accepted yet, for people who may see it. */
  toAccept?: readonly OnlineOrder[];
};

export type DiningTableInput = {
  code: string;
  seats?: number;
  area: string | null;
  isActive: boolean;
  locationId: string;
};

export type TablePosition = { id: string; positionX: number; positionY: number };

export type SettleTableRequest = PaymentBody<'table'> & { tableId: string; offlineId: string };

/** Each order of the table is charged by itself, so some may stay open. */
export type SettleTableResult = {
  settled: unknown[];
  failed: { orderId: string; message: string }[];
  /** What was charged. */
  total: ServerAmount;
  /** Nobody answered, but this much is paid by now. */
  isReadAgain?: true;
  /** The request was refused, because a colleague has charged it, or the system had sent it twice. */
  isRefused?: boolean;
};

export type OpenOrdersByTable = {
  /** By the table's id, the oldest order first. */
  byTableList: ReadonlyMap<string, readonly PosOrder[]>;
  /** The latest order of each table. */
  byTable: ReadonlyMap<string, PosOrder>;
};
