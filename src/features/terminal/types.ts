import type { ModifierSelection } from '@/domain/catalog/modifier-selection/types';
import type { DishWishes } from '@/domain/orders/dishWishes';
import type { BundleComponentSelection, DraftItem } from '@/domain/orders/types';

/** What a product's dialog starts from when it changes a line of the cart. */
export type LineEditSeed = Partial<
  DishWishes & Pick<DraftItem, 'unitPrice' | 'measureQuantity' | 'isOpenPrice'>
> & {
  localId: string;
  variantId: string | null;
  selection: ModifierSelection;
  quantity: number;
  /** Only for a line with combo choices. */
  bundleSelections?: BundleComponentSelection[];
};

/** What opens over the products, besides the cart. */
export type TerminalTool =
  | 'scan'
  | 'find-order'
  | 'shift-summary'
  | 'restock'
  | 'unsent-sales'
  | 'printers'
  | { voidOrderId: string }
  | { refundOrderId: string };
