import type { ServerAmount } from '@/domain/orders/types';

export type DemandAlert = {
  id: string;
  inventoryItemName: string | null;
  alertType: 'LOW_STOCK_PREDICTED' | 'REORDER_RECOMMENDED' | (string & {});
  /** How many days ahead the server looked. */
  forecastDays: number;
};

export type DemandForecastRow = {
  id: string;
  /** A calendar date. */
  forecastDate: string;
  /** In the item's unit. */
  forecastedQty: string;
  /** From 0 to 1. */
  confidence: ServerAmount;
};
