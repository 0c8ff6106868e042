/*
 * Builds the restaurant's three menus from the products in the state: one for the whole week, one
 * without a schedule and one switched off. Entries are fixed at the time of the call, so
 * categories and products must be added before, and a product added later is on none of them.
 */
import { idOf } from '../engine/ids';
import type { Menu } from '../records/menus';
import { put, rowsOf, type State } from '../state';
import { RESTAURANT } from './businesses';

export const menuId = (name: string): string => idOf(`menu ${RESTAURANT} ${name}`);

/**
 * Minutes run from 0 to 1440, which is 24 times 60, so a slot covers its day to the end.
 */
const wholeWeek = [0, 1, 2, 3, 4, 5, 6].map((dayOfWeek) => ({
  id: idOf(`slot ${dayOfWeek}`),
  dayOfWeek,
  startMinute: 0,
  endMinute: 1440,
}));

/** The menu in force offers all that the restaurant sells, so that every sale is good at any hour. */
export function addMenus(state: State): void {
  const add = (name: string, categories: string[] | 'all', special: Partial<Menu> = {}) => {
    // Categories are compared by name, so these lists must follow the spelling of the sample menu.
    const isOffered = ({ categoryId }: { categoryId: string | null }) =>
      categories === 'all' ||
      categories.includes(state.categories.get(categoryId ?? '')?.name ?? '');
    put<Menu>(state.menus, {
      id: menuId(name),
      tenantId: RESTAURANT,
      name,
      isActive: true,
      products: rowsOf(state.products, RESTAURANT)
        .filter(isOffered)
        .map(({ id }) => ({ id: idOf(`menu entry ${name} ${id}`), productId: id })),
      schedules: [],
      deletedAt: null,
      ...special,
    });
  };
  add('Carta', 'all', { schedules: wholeWeek });
  add('Once', ['Cafetería', 'Postres']);
  add('Carta de invierno', ['Platos de fondo'], { isActive: false });
}
