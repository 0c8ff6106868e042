/*
 * Builds the rows of the app's menu from the screens of its sections and its route shortcuts;
 * while the menu is closed it yields an empty list. Both sources are merged, reduced to what has a
 * phone route, and matched against the path to mark the active row.
 */
import { resolveAppActions } from '@/core/navigation/appActions';
import type { NavApp } from '@/core/navigation/navigationData';
import { dedupeItemsByMobileRoute, mobileRouteForItem } from '@/core/navigation/phoneRoutes';
import { colors } from '@/ui/tokens';
import { NAV_ICONS } from '../navIcons';
import { activeHrefIndex } from '../section-navigation/hrefMatching';
import type { GlassMenuItem } from './GlassMenu';
import { useAllowedActions } from './useAllowedActions';

type AppMenuInputs = {
  readonly path: string;
  readonly isOpen: boolean;
  readonly open: (route: string) => void;
};

/** Every destination of the app, worked out only while somebody looks. */
export function useAppMenuItems(
  app: NavApp | undefined,
  { path, isOpen, open }: AppMenuInputs,
): readonly GlassMenuItem[] {
  // The hook has to run while the menu is closed, too. The empty array that it then picks is
  // shallowly equal to the one before, so store changes draw nothing anew.
  const available = useAllowedActions((context) =>
    isOpen && app ? resolveAppActions(app.id, context).available : [],
  );
  if (!isOpen || !app) return [];
  const shortcuts = available.filter((action) => action.kind === 'route').filter(isInDock);
  const screens = app.sections.flatMap((section) => section.items);
  const rows = dedupeItemsByMobileRoute([...screens, ...shortcuts]).flatMap((item) => {
    const route = mobileRouteForItem(item.to);
    return route ? [{ ...item, route }] : [];
  });
  const activeIndex = activeHrefIndex(
    path,
    rows.map(({ route }) => route),
  );
  // A single index marks the active row, so two rows are never active together.
  return rows.map(({ to, icon, label, route }, index) => ({
    key: to,
    icon: NAV_ICONS[icon],
    label,
    iconColor: index === activeIndex ? app.color : colors.textMuted,
    active: index === activeIndex,
    onPress: () => open(route),
  }));
}

const isInDock = ({ slot }: { slot?: string }) => slot !== 'header';
