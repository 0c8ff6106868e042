import { useEffect, useState } from 'react';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { useActiveMenu, useMenus } from '@/domain/catalog/menus/menuQueries';
import type { Menu } from '@/domain/catalog/menus/types';
import { ACTIVE_MENU_MAX_AGE_MS, type MenuOverride, resolveMenuFilter } from './menuFilter';

const NO_MENUS: readonly Menu[] = [];

/** Whose products the terminal offers: the menu in force, until the cashier picks another. */
export function useMenuFilter() {
  const menus = useMenus({ staysOpen: true }).data ?? NO_MENUS;
  const inForce = useActiveMenu(useCurrentBranchId());
  const isStale = useIsStale(inForce.dataUpdatedAt);
  const [override, setMenuOverride] = useState<MenuOverride>();
  const activeMenuId = isStale ? null : (inForce.data?.menuId ?? null);
  const activeMenus = menus.filter(({ isActive }) => isActive);
  return {
    ...resolveMenuFilter(menus, override, activeMenuId),
    activeMenuId,
    menuChips: [{ id: null, label: 'Todos' }, ...activeMenus.map(chipOf)],
    /** Null for everything. */
    setMenuOverride: (menuId: string | null) => setMenuOverride(menuId),
  };
}

export type MenuChipItem = { id: string | null; label: string };

const chipOf = ({ id, name }: { id: string; name: string }): MenuChipItem => ({ id, label: name });

const restOf = (updatedAt: number) => updatedAt + ACTIVE_MENU_MAX_AGE_MS - Date.now();

/** Notices by itself when an answer has grown too old, as one kept on the device may be at the start. */
function useIsStale(updatedAt: number) {
  const [staleAnswer, setStaleAnswer] = useState(() => (restOf(updatedAt) < 0 ? updatedAt : 0));
  useEffect(() => {
    if (updatedAt === 0) return;
    const timer = setTimeout(() => setStaleAnswer(updatedAt), restOf(updatedAt));
    return () => clearTimeout(timer);
  }, [updatedAt]);
  return updatedAt > 0 && staleAnswer === updatedAt;
}
