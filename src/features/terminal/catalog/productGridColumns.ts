/*
 * Works out how many columns of products fit a width in each view.
 */
import { TABLET_MIN_WIDTH } from '@/ui/layout/useBreakpoint';
import type { CatalogView } from './useCatalogBrowseState';

/** The space at both sides of the products. */
export const GRID_CONTENT_PAD = 16;

const CARD_WIDTH = 180;

export function productGridColumns(width: number, view: CatalogView) {
  if (view === 'list') return width >= TABLET_MIN_WIDTH ? 2 : 1;
  // At 320, (320 - 32) / 180 gives 1 card, which is raised to 2.
  const fitting = Math.floor((width - 2 * GRID_CONTENT_PAD) / CARD_WIDTH);
  return Math.min(Math.max(fitting, 2), 6);
}
