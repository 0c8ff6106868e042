import type { Menu } from '@/domain/catalog/menus/types';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import { Callout } from '@/ui';

/** While a menu is in force, nothing else can be sold. One without products offers everything. */
export function LeftOutNote({ menu }: { menu: Menu }) {
  const catalog = useAllProducts().data?.items ?? [];
  const offered = new Set(menu.products.map(({ productId }) => productId));
  const count = catalog.filter(({ id, isActive }) => isActive !== false && !offered.has(id)).length;
  const narrows = menu.isActive && menu.schedules.length > 0 && offered.size > 0;
  if (!narrows || count === 0) return null;
  return (
    <Callout
      variant="warning"
      title="En su horario se vende solo lo de este menú"
      description={`${count === 1 ? 'Un producto del catálogo queda' : `${count} productos del catálogo quedan`} afuera. Agregá acá lo que también tenga que venderse a esas horas.`}
    />
  );
}
