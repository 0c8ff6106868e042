import type { KdsItemStatus, KdsScreen } from '@/domain/kitchen/screens/types';

export type KdsScreenRow = KdsScreen & {
  tenantId: string;
  /** Opens the station's pickup display to whoever holds it. */
  displayToken: string;
  deletedAt: string | null;
};

/** What the kitchen did with an order's line, whose id it has. Nothing yet while there is none. */
export type KitchenLine = {
  id: string;
  status: KdsItemStatus;
  since: string;
};
