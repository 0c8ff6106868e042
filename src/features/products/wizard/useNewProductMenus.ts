import { useState } from 'react';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { addToast } from '@/core/notices/addToast';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import { runMutation } from '@/core/writes/runMutation';
import { addProductMutation, useActiveMenu, useMenus } from '@/domain/catalog/menus/menuQueries';
import { unsoldHours } from '@/domain/catalog/menus/unsoldHours';
import type { Product } from '@/domain/catalog/products/types';

/**
 * The menus that a new product joins: the one in force, as long as nobody says otherwise. One without
 * products offers everything, and would offer nothing but the new one from then on.
 */
export function useNewProductMenus() {
  const menus = useMenus().data ?? [];
  const active = useActiveMenu(useCurrentBranchId());
  const inForce = active.data?.menuId;
  const [touched, setTouched] = useState<readonly string[] | null>(null);
  const narrowing = menus.find(({ id, products }) => id === inForce && products.length > 0);
  const chosen = touched ?? (narrowing ? [narrowing.id] : []);

  async function join({ id: productId }: Product) {
    for (const { id, name } of menus.filter((menu) => chosen.includes(menu.id))) {
      try {
        await runMutation(addProductMutation(id), { productId });
      } catch (error) {
        addToast({
          title: `Producto creado; falta en la carta «${name}»`,
          color: 'warning',
          dedupeKey: 'new-product-menu',
        });
        // Trying again wouldn't help who may not change menus.
        if (httpStatusOf(error) !== 403) throw error;
      }
    }
  }

  return {
    options: menus.map(({ id, name }) => ({
      value: id,
      label: id === inForce ? `${name} · ahora` : name,
    })),
    chosen,
    /** A product that is typed at night joins none by itself. */
    unsoldHours: chosen.length > 0 || active.isLoading ? null : unsoldHours(menus),
    toggle: (id: string) =>
      setTouched(chosen.includes(id) ? chosen.filter((one) => one !== id) : [...chosen, id]),
    join,
  };
}
