import type { Menu } from './types';

/** An older answer about the menu in force says nothing about now. */
export const ACTIVE_MENU_MAX_AGE_MS = 60 * 60_000;

/** Undefined follows the menu in force, null shows everything. */
export type MenuOverride = string | null | undefined;

type MenuFilter = {
  /** Null while everything is sold. */
  selectedMenuId: string | null;
  /** Null for all: a menu without products is one that nobody has filled yet. */
  productIds: ReadonlySet<string> | null;
};

export function resolveMenuFilter(
  menus: readonly Menu[],
  override: MenuOverride,
  activeMenuId: string | null,
): MenuFilter {
  const wanted = override === undefined ? activeMenuId : override;
  const menu = menus.find(({ id, isActive }) => isActive && id === wanted);
  if (!menu) return { selectedMenuId: null, productIds: null };
  const productIds = new Set(menu.products.map(({ productId }) => productId));
  return { selectedMenuId: menu.id, productIds: productIds.size > 0 ? productIds : null };
}
