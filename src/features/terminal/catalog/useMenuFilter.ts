import { useState } from 'react';
import { type MenuOverride, resolveMenuFilter } from '@/domain/catalog/menus/menuFilter';
import { useMenus } from '@/domain/catalog/menus/menuQueries';
import type { Menu } from '@/domain/catalog/menus/types';
import { useMenuInForce } from '@/domain/catalog/menus/useMenuInForce';
import { useWaitsInVain } from '@/domain/sales/offline-queue/sending/useWaitsInVain';

const NO_MENUS: readonly Menu[] = [];

/** Whose products the terminal offers: the menu in force, until the cashier picks another. */
export function useMenuFilter() {
  const { data: menus = NO_MENUS, isPending } = useMenus({ staysOpen: true });
  const { menuId: activeMenuId, isComing } = useMenuInForce();
  const [override, setMenuOverride] = useState<MenuOverride>();
  const menuChips = [EVERYTHING, ...menus.filter(({ isActive }) => isActive).map(chipOf)];
  // The mark of the one in force makes it wider, and would move those beside it.
  const isMarkComing = isComing && menuChips.length > 1;
  const isInVain = useWaitsInVain(isMarkComing);
  return {
    ...resolveMenuFilter(menus, override, activeMenuId),
    activeMenuId,
    /** There may be some, and they can't be shown yet as they will stay. */
    isLoading: isPending || (isMarkComing && !isInVain),
    /** Nobody has told in time which of them is in force. */
    isMarkLate: isMarkComing && isInVain,
    menuChips,
    /** Null for everything. Whoever chooses the menu in force goes on with the next one, too. */
    setMenuOverride: (menuId: string | null) =>
      setMenuOverride(menuId !== null && menuId === activeMenuId ? undefined : menuId),
  };
}

export type MenuChipItem = { id: string | null; label: string };

const EVERYTHING: MenuChipItem = { id: null, label: 'Todos' };

const chipOf = ({ id, name }: { id: string; name: string }): MenuChipItem => ({ id, label: name });
