export const DINING_MODE_LABELS = {
  DINE_IN: 'Comer aquí',
  TAKEAWAY: 'Para llevar',
  DELIVERY: 'Delivery',
} as const;

export type DiningMode = keyof typeof DINING_MODE_LABELS;

/** In the order in which people choose among them. */
export const DINING_MODES = ['DINE_IN', 'TAKEAWAY', 'DELIVERY'] as const satisfies DiningMode[];
