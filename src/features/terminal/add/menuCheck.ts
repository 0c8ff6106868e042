import { withinLimit } from '@/core/api/timeLimit';
import { showErrorToast } from '@/core/errors/errorToast';
import { addToast } from '@/core/notices/addToast';
import { hasPermission } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { runMutation } from '@/core/writes/runMutation';
import { ACTIVE_MENU_MAX_AGE_MS, resolveMenuFilter } from '@/domain/catalog/menus/menuFilter';
import { addProductMutation, currentMenus, readMenusNow } from '@/domain/catalog/menus/menuQueries';
import type { Menu } from '@/domain/catalog/menus/types';
import type { Product } from '@/domain/catalog/products/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { isOnline } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { showDialog } from '@/ui';

/** Longer than this nobody waits for what the server says now. */
const PATIENCE_MS = 1500;
/** Until then, no other product can be chosen. */
const WRITE_PATIENCE_MS = 3000;

type Named = Pick<Product, 'id' | 'name'>;

/** The menu in force, where it leaves the product out: an order with it would be refused. */
export function menuWithout({ id }: Named): Menu | null {
  // Only a new order is held against the menu: a table may go on with what it had.
  if (useActiveOrderStore.getState().attachedOrder) return null;
  const { menus, activeMenuId, toldAt } = currentMenus();
  const isOld = toldAt + ACTIVE_MENU_MAX_AGE_MS < Date.now();
  const offered = resolveMenuFilter(menus, undefined, isOld ? null : activeMenuId);
  if (!offered.productIds || offered.productIds.has(id)) return null;
  return menus.find((menu) => menu.id === offered.selectedMenuId) ?? null;
}

/** Answers whether the product may be sold after all, which people who keep the menus can see to here. */
export async function settleMenu(product: Named): Promise<boolean> {
  if (isOnline()) await readForAMoment();
  const menu = menuWithout(product);
  // Nobody knows which one has begun since the network went, and lunch has to be sold all the same.
  if (!menu || currentMenus().isOver) return true;
  const { permissions, activeBranchId } = useCurrentUserStore.getState();
  if (hasPermission(permissions, 'CATALOG_EDIT_PRODUCT', activeBranchId)) {
    return offerToAdd(product, menu);
  }
  addToast({
    title: 'Fuera de la carta de este horario',
    description: `${product.name} no está en «${menu.name}», que rige ahora.`,
    color: 'warning',
    dedupeKey: `off-menu ${product.id}`,
  });
  return false;
}

const readForAMoment = () =>
  new Promise((resolve) => {
    const patience = setTimeout(resolve, PATIENCE_MS);
    void readMenusNow()
      .catch(() => undefined)
      .then(resolve)
      .finally(() => clearTimeout(patience));
  });

async function offerToAdd({ id, name }: Named, menu: Menu): Promise<boolean> {
  const isWanted = await showDialog({
    title: 'Fuera de la carta de este horario',
    message: `${name} no está en «${menu.name}», que rige ahora, y el pedido no se podría guardar. ¿Lo agregás a esa carta?`,
    cancelLabel: 'Cancelar',
    confirmLabel: 'Agregar a la carta',
  });
  if (!isWanted) return false;
  const adding = runMutation(addProductMutation(menu.id), { productId: id }).then(
    () => true,
    (error) => {
      showErrorToast(error);
      return false;
    },
  );
  const limit = { milliseconds: WRITE_PATIENCE_MS, pausesForPeople: true };
  return withinLimit(adding, limit).catch(() => {
    addToast({
      title: `${name} todavía no está en la carta`,
      description: 'El servicio tarda. Seguí vendiendo, y volvé a tocarlo en un momento.',
      color: 'warning',
      dedupeKey: `off-menu ${id}`,
    });
    return false;
  });
}
