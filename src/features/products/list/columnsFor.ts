import { TABLET_MIN_WIDTH } from '@/ui/layout/useBreakpoint';

export type ProductListView = 'list' | 'card';

const GRID_MIN_WIDTH = 1024;
/** Narrower, a row has no room for a name, nor a card for a price. */
const MIN_WIDTH: Record<ProductListView, number> = { list: 320, card: 156 };

/** A window's columns, as long as they fit beside the navigation. */
export function columnsFor(view: ProductListView, windowWidth: number, listWidth: number) {
  const wanted = view === 'card' ? cardColumns(windowWidth) : rowColumns(windowWidth);
  return Math.max(1, Math.min(wanted, Math.floor(listWidth / MIN_WIDTH[view])));
}

const rowColumns = (width: number) => (width >= TABLET_MIN_WIDTH ? 2 : 1);

function cardColumns(width: number) {
  if (width >= GRID_MIN_WIDTH) return 4;
  return width >= TABLET_MIN_WIDTH ? 3 : 2;
}
