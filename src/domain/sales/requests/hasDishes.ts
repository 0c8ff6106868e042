type Dish = { productId: string; quantity: number };

/** Whether an order has all of these. Equal dishes may have become one line there. */
export const hasDishes = (
  { items = [] }: { items?: readonly Dish[] },
  dishes: readonly Dish[],
): boolean =>
  dishes.length > 0 &&
  dishes.every(({ productId }) => unitsOf(items, productId) >= unitsOf(dishes, productId));

/** The same, and it has nothing else. */
export const hasOnlyDishes = (
  { items = [] }: { items?: readonly Dish[] },
  dishes: readonly Dish[],
): boolean => hasDishes({ items }, dishes) && hasDishes({ items: dishes }, items);

const unitsOf = (dishes: readonly Dish[], productId: string) =>
  dishes
    .filter((dish) => dish.productId === productId)
    .reduce((units, { quantity }) => units + quantity, 0);
