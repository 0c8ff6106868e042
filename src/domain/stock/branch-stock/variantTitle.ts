import type { BranchStockRow } from './types';

/** "Empanada · Pino" */
export const variantTitle = ({
  productName,
  variantName,
}: Pick<BranchStockRow, 'productName' | 'variantName'>) =>
  [productName, variantName].filter(Boolean).join(' · ') || 'Variante';
