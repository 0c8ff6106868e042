import { inOneBreath } from '@/core/text/inOneBreath';
import type { Product } from '../products/types';
import type { Menu } from './types';

/** The online store goes by no menu. */
export const isSoldByMenu = ({
  isActive,
  salesChannel,
}: Pick<Product, 'isActive' | 'salesChannel'>) => isActive && salesChannel !== 'COMMERCE';

/** When the terminal refuses a product that is on none of these menus. Null where it always sells it. */
export function unsoldHours(menus: readonly Menu[]): string | null {
  const names = menus
    // Some releases of the service list the menus without their hours.
    .filter(({ products, schedules }) => products.length > 0 && (schedules ?? []).length > 0)
    .map(({ name }) => `«${name}»`);
  return names.length > 0 ? `No se vende en el horario de ${inOneBreath(names)}` : null;
}
