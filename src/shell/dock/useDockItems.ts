/*
 * Turns the app's dock actions into the items that the dock draws. useDockActions chooses the
 * actions by app, path and preferences; useDockItems then finds their routes, drops screens that
 * have none on the phone, marks the active item and binds a press that runs a command or opens the
 * route.
 */
import { resolveAppActions } from '@/core/navigation/appActions';
import type { AppAction } from '@/core/navigation/appActionTables';
import { useDockPrefs } from '@/core/navigation/dockPrefs';
import { runNavCommand } from '@/core/navigation/navCommands';
import type { NavApp } from '@/core/navigation/navigationData';
import { dockAreaForPath, mobileRouteForItem } from '@/core/navigation/phoneRoutes';
import { NAV_ICONS } from '../navIcons';
import { activeHrefIndex, shouldNavigate } from '../section-navigation/hrefMatching';
import { INACTIVE_ROUTE_INK } from './dockConstants';
import { type DockItem, resolveSectionDock } from './dockItems';
import { useAllowedActions } from './useAllowedActions';

type DockItemInputs = {
  readonly path: string;
  readonly pendingOnlineOrders: number | null;
  readonly open: (route: string) => void;
};

/** The open app's shortcuts, as the dock shows them. */
export function useDockItems(app: NavApp | undefined, inputs: DockItemInputs): readonly DockItem[] {
  const actions = useDockActions(app, inputs.path);
  if (!app) return [];
  const links = actions.flatMap((action) => {
    // A command has no route, but gets a string and not null, so the test below drops just the
    // screens without a phone route. The filtering comes before activeHrefIndex, so its index fits
    // links.
    const route = action.kind === 'route' ? mobileRouteForItem(action.to) : '';
    return route === null ? [] : [{ action, route }];
  });
  const activeIndex = activeHrefIndex(
    inputs.path,
    links.map(({ route }) => route),
  );
  return links.map(({ action, route }, index) => ({
    key: action.id,
    Icon: NAV_ICONS[action.icon],
    image: null,
    label: action.label,
    iconColor: INACTIVE_ROUTE_INK,
    labelColor: INACTIVE_ROUTE_INK,
    badge: action.id === 'pos.orders' ? inputs.pendingOnlineOrders || null : null,
    active: index === activeIndex,
    principal: Boolean(action.primary),
    // For a route shouldNavigate is asked first, so a press may leave the path as it is.
    press() {
      if (action.kind === 'command') runNavCommand(action.id);
      else if (shouldNavigate(inputs.path, route)) inputs.open(route);
    },
  }));
}

function useDockActions(app: NavApp | undefined, path: string): readonly AppAction[] {
  const appId = app?.id ?? '';
  const areaId = dockAreaForPath(appId, path);
  const prefs = useDockPrefs(appId);
  // An area's dock is resolved without the preferences, so the user's own arrangement counts just
  // where the path has no area.
  const shortcuts = useAllowedActions((context) =>
    areaId
      ? resolveAppActions(areaId, context).dock
      : resolveAppActions(appId, { ...context, prefs }).dock,
  );
  // The hooks above run for 'catalogo' as well, as hooks can't be called conditionally.
  return app?.id === 'catalogo' ? resolveSectionDock(app, path) : shortcuts;
}
