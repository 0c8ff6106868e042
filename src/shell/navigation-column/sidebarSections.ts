import type { NavItem, NavSection } from '@/core/navigation/navigationData';
import { dedupeItemsByMobileRoute } from '@/core/navigation/phoneRoutes';

/** The screens to list, section by section; `query` is lower-case and trimmed. */
export function sidebarSections(sections: readonly NavSection[], query: string): NavSection[] {
  const isWanted = ({ label, platform }: NavItem) =>
    platform !== 'web' && label.toLowerCase().includes(query);
  return sections
    .map(({ label, items }) => ({
      label,
      // Searched before screens that several items share are listed once: any of their names finds it.
      items: dedupeItemsByMobileRoute(items.filter(isWanted)),
    }))
    .filter((section) => section.items.length > 0);
}
