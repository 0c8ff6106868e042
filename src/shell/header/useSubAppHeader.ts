/*
 * Gathers what the header shows and does: the search state from the shell store, the way back, and
 * the actions allowed for the current app. From the layout it decides whether the first button
 * goes back or folds the navigation column.
 */
import { resolveAppActions } from '@/core/navigation/appActions';
import type { AppAction } from '@/core/navigation/appActionTables';
import { runNavCommand } from '@/core/navigation/navCommands';
import { mobileRouteForItem } from '@/core/navigation/phoneRoutes';
import { useBreakpoint } from '@/ui/layout/useBreakpoint';
import { useAllowedActions } from '../dock/useAllowedActions';
import { useCurrentApp } from '../dock/useCurrentApp';
import { useImmersive } from '../immersiveMode';
import { useNavigateToSection } from '../section-navigation/useNavigateToSection';
import { shellStore, useShellStore } from '../shellStore';
import { useAppBack } from '../useAppBack';

export function useSubAppHeader() {
  // An empty id stands for no current app, and also rules out the column below.
  const appId = useCurrentApp()?.id ?? '';
  const isSearchActive = useShellStore((state) => state.isSearchActive);
  const searchQuery = useShellStore((state) => state.searchQuery);
  const setSearchQuery = useShellStore((state) => state.setSearchQuery);
  const { back, canBack } = useAppBack();
  const { hasColumns } = useBreakpoint();
  const isImmersive = useImmersive((state) => state.enabled);
  const hasColumn = hasColumns && !isImmersive && appId !== '';
  // An active search counts as something to go back from, even on a screen with no way back.
  const showBackArrow = isSearchActive || canBack;
  const headerActions = useAllowedActions((context) => resolveAppActions(appId, context).header);
  const navigateToSection = useNavigateToSection();

  /** A form that somebody has begun is returned to: another one, empty, would look like lost work. */
  function onAction(action: AppAction) {
    if (action.kind === 'command') return runNavCommand(action.id);
    const route = mobileRouteForItem(action.to);
    // An item without a route on this device is passed over silently.
    if (route) navigateToSection(route);
  }

  // With a column and nothing to go back to, `onBack` folds or unfolds the column; in every other
  // case it is `back`.
  return {
    isSearchActive,
    searchQuery,
    setSearchQuery,
    onBack: hasColumn && !showBackArrow ? toggleColumn : back,
    showBackArrow,
    headerActions,
    onAction,
  };
}

/** On a tablet the navigation stands beside the screen: there is no drawer to open. */
function toggleColumn() {
  const { isSidebarCollapsed, setSidebarCollapsed } = shellStore.getState();
  setSidebarCollapsed(!isSidebarCollapsed);
}
