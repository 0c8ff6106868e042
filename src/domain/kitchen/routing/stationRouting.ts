export type KitchenRoute<Item, Target> = {
  target: Target;
  /** The station that all the items belong to, or null when they come from several or from none. */
  station: string | null;
  items: Item[];
};

/** People write the names of stations in their own way. */
export const normalizeStation = (name: string | null | undefined) =>
  name?.trim().toUpperCase() || null;

/** Splits an order over the printers of its stations; what has none goes to the default one. */
export function routeKitchenItems<Item extends { printStation?: string | null }, Target>(
  items: readonly Item[],
  stations: Iterable<
    readonly [station: string | null | undefined, target: Target | null | undefined]
  >,
  defaultTarget: Target,
): KitchenRoute<Item, Target>[] {
  const targets = new Map<string | null, Target | null | undefined>();
  for (const [name, target] of stations) targets.set(normalizeStation(name), target);
  targets.delete(null);

  const routes = new Map<Target, KitchenRoute<Item, Target>>();
  for (const item of items) {
    const name = normalizeStation(item.printStation);
    const ownTarget = targets.get(name);
    const target = ownTarget ?? defaultTarget;
    const station = ownTarget === target ? name : null;
    const route = routes.get(target);
    if (!route) {
      routes.set(target, { target, station, items: [item] });
      continue;
    }
    route.items.push(item);
    if (route.station !== station) route.station = null;
  }
  return [...routes.values()];
}
