const LABELS: Readonly<Record<string, string>> = {
  LOW_STOCK_PREDICTED: 'Stock bajo previsto',
  REORDER_RECOMMENDED: 'Reorden recomendada',
};

/** A type that this version doesn't know is shown as it is. */
export const alertTypeLabel = (code: string) =>
  Object.hasOwn(LABELS, code) ? (LABELS[code] as string) : code;
