import type { ImageSourcePropType } from 'react-native';
import { resolveActiveNavSection, sectionDockLabel } from '@/core/navigation/activeSection';
import type { RouteAction } from '@/core/navigation/appActionTables';
import type { NavApp } from '@/core/navigation/navigationData';
import { mobileRouteForItem } from '@/core/navigation/phoneRoutes';
import type { NavIcon } from '../navIcons';

export type DockItem = {
  readonly key: string;
  readonly Icon: NavIcon;
  /** Only the app's own button has one. */
  readonly image: ImageSourcePropType | null;
  readonly label: string;
  /** The colours while the item isn't active. */
  readonly iconColor: string;
  readonly labelColor: string;
  readonly badge: number | null;
  readonly active: boolean;
  readonly principal: boolean;
  readonly press: () => void;
  readonly onLongPress?: () => void;
};

/** The catalogue's dock: every screen of the section that the path belongs to. */
export function resolveSectionDock({ sections }: NavApp, path: string): readonly RouteAction[] {
  const active = resolveActiveNavSection(sections, path, ({ to }) => mobileRouteForItem(to));
  const items = active?.section.items ?? [];
  return items
    .filter(({ to }) => mobileRouteForItem(to))
    .map(({ to, icon, label }) => ({
      id: to,
      kind: 'route',
      to,
      icon,
      label: sectionDockLabel(to, label),
    }));
}

/** An override takes the principal place; what stood there is then not in the dock at all. */
export function resolveDockSlots(items: readonly DockItem[], override?: DockItem) {
  const principal = items.find((item) => item.principal);
  return {
    primary: override ?? principal ?? null,
    others: items
      .filter((item) => item !== principal)
      .map((item) => ({ ...item, principal: false })),
  };
}
