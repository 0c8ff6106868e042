/*
 * Finds the navigation section a path belongs to by comparing the path with the routes of all
 * items, and supplies shorter labels for some sections in the dock.
 */
import type { NavItem, NavSection } from './navigationData';
import { isAtOrUnder } from './phoneRoutes';

export type ActiveNavSection = {
  readonly section: NavSection;
  readonly activeRoute: string;
};

const SECTION_DOCK_LABELS: Readonly<Record<string, string>> = {
  '/catalog/modifiers': 'Extras',
  '/catalog/recipes': 'Recetas',
  '/catalog/tax-rates': 'Impuestos',
  '/catalog/menu-plans': 'Plan de menú',
  '/catalog/promotions': 'Promos',
};

/** The section whose items contain the closest route to the path. */
export function resolveActiveNavSection(
  sections: readonly NavSection[],
  path: string,
  routeOf: (item: NavItem) => string | null | undefined,
): ActiveNavSection | null {
  let best: ActiveNavSection | null = null;
  for (const section of sections) {
    for (const item of section.items) {
      const route = routeOf(item);
      if (!route || !isAtOrUnder(path, route)) continue;
      // The longest matching route is the closest: for "/catalog/menus" it beats "/catalog".
      // Between routes of equal length the first one stays.
      if (!best || route.length > best.activeRoute.length) best = { section, activeRoute: route };
    }
  }
  return best;
}

/**
 * Looks up the exact path, so a path below a listed one keeps its own label.
 */
export const sectionDockLabel = (path: string, label: string) => SECTION_DOCK_LABELS[path] ?? label;
