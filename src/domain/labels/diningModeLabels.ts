/**
 * The labels are the source of the type: a new key widens it.
 */
export const DINING_MODE_LABELS = {
  DINE_IN: 'Comer aquí',
  TAKEAWAY: 'Para llevar',
  DELIVERY: 'Delivery',
} as const;

export type DiningMode = keyof typeof DINING_MODE_LABELS;
