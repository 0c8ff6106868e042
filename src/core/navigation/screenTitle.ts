import { resolveActiveNavSection } from './activeSection';
import { NAVIGATION_DATA } from './navigationData';
import { mobileRouteForItem } from './phoneRoutes';

const SECTIONS = NAVIGATION_DATA.flatMap(({ sections }) => sections);

/** What the navigation calls the screen at this path, or the one above it. */
export function screenTitle(path: string): string | undefined {
  const active = resolveActiveNavSection(SECTIONS, path, ({ to }) => mobileRouteForItem(to));
  return active?.section.items.find(({ to }) => mobileRouteForItem(to) === active.activeRoute)
    ?.label;
}
