import type { DishWishes } from '@/domain/orders/dishWishes';

type Dish = Partial<DishWishes> & { productId?: string; quantity?: number };

/** Whether an order has all of these. Equal dishes may have become one line there: those of one name count together. */
export function hasDishes(
  { items = [] }: { items?: readonly Dish[] },
  dishes: readonly Dish[],
  nameOf = ({ productId }: Dish) => productId,
): boolean {
  const unitsOf = (some: readonly Dish[], name: string | undefined) =>
    some
      .filter((dish) => nameOf(dish) === name)
      .reduce((units, { quantity = 0 }) => units + quantity, 0);
  const isThere = (name: string | undefined) => unitsOf(items, name) >= unitsOf(dishes, name);
  return dishes.length > 0 && dishes.every((dish) => isThere(nameOf(dish)));
}

/** The same, and it has nothing else. */
export const hasOnlyDishes = (
  { items = [] }: { items?: readonly Dish[] },
  dishes: readonly Dish[],
): boolean => hasDishes({ items }, dishes) && hasDishes({ items: dishes }, items);
