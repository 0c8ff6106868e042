import type { OrderToCharge } from '@/features/checkout/charge-order/useChargeOrder';

/** One at a time. */
export type OpenOrderSheet =
  /** What is charged stays what it was when the sheet opened, though the order is paid by then. */
  | { name: 'charge'; target: OrderToCharge }
  | { name: 'preview'; footer?: string }
  | {
      name:
        | 'split'
        | 'cancel'
        | 'void'
        | 'refund'
        | 'move'
        | 'rename'
        | 'network-print'
        | 'assign-courier';
    };
