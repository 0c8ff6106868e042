import { fewOf } from '@/core/text/fewOf';
import { formatQuantity } from '@/core/text/quantity';
import { useMenus } from '@/domain/catalog/menus/menuQueries';
import type { Menu } from '@/domain/catalog/menus/types';
import { useAllProducts } from '@/domain/catalog/products/productQueries';
import { Callout } from '@/ui';
import { doOverlap } from './schedules/weeklySlots';

type LeftOutNoteProps = {
  menu: Menu;
  /** For one date, where it goes before the weekly hours of all menus. */
  isPlanned?: boolean;
};

/**
 * While a menu is in force, nothing else can be sold. One without products offers everything. Of two with the same
 * hours the service takes one, which may be the other each time.
 */
export function LeftOutNote({ menu, isPlanned = false }: LeftOutNoteProps) {
  const catalog = useAllProducts().data?.items ?? [];
  const others = useMenus().data ?? [];
  if (!menu.isActive || !(isPlanned || menu.schedules.length > 0)) return null;

  const offered = new Set(menu.products.map(({ productId }) => productId));
  const left = catalog.filter(({ id, isActive }) => isActive !== false && !offered.has(id)).length;
  const count = offered.size > 0 ? left : 0;
  const leftOut =
    count > 0 &&
    `${count === 1 ? 'Un producto del catálogo queda' : `${formatQuantity(count)} productos del catálogo quedan`} afuera. Agregá ${isPlanned ? 'al menú' : 'acá'} lo que también tenga que venderse a esas horas.`;
  // Some releases of the service list the menus without their hours.
  const rivals = (isPlanned ? [] : others)
    .filter(({ id, schedules }) => id !== menu.id && doOverlap(schedules ?? [], menu.schedules))
    .map(({ name }) => `«${name}»`);
  const isShared = rivals.length > 0;
  if (!isShared && !leftOut) return null;
  return (
    <Callout
      variant="warning"
      title={
        isShared
          ? `Comparte horario con ${fewOf(rivals)}`
          : 'En su horario se vende solo lo de este menú'
      }
      description={[isShared && ONE_RULES, leftOut].filter(Boolean).join(' ')}
    />
  );
}

const ONE_RULES = 'A esas horas rige uno solo, y puede que no sea este: separá los horarios.';
