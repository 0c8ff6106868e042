import type { ProductType } from '@/domain/catalog/products/types';

const LABELS: Readonly<Record<string, string>> = {
  SIMPLE: 'Simple',
  VARIANTED: 'Con variantes',
  BUNDLE: 'Combo',
  SERVICE: 'Servicio',
} satisfies Record<ProductType, string>;

/** A type that the app does not know yet shows as the server names it. */
export const productTypeLabel = (type: string) => LABELS[type] ?? type;
