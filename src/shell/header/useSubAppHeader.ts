import { router } from 'expo-router';
import { resolveAppActions } from '@/core/navigation/appActions';
import type { AppAction } from '@/core/navigation/appActionTables';
import { runNavCommand } from '@/core/navigation/navCommands';
import { mobileRouteForItem } from '@/core/navigation/phoneRoutes';
import { useAllowedActions } from '../dock/useAllowedActions';
import { useCurrentApp } from '../dock/useCurrentApp';
import { useShellStore } from '../shellStore';
import { useAppBack } from '../useAppBack';

export function useSubAppHeader() {
  const appId = useCurrentApp()?.id ?? '';
  const isSearchActive = useShellStore((state) => state.isSearchActive);
  const searchQuery = useShellStore((state) => state.searchQuery);
  const setSearchQuery = useShellStore((state) => state.setSearchQuery);
  const { back, canBack } = useAppBack();
  const headerActions = useAllowedActions((context) => resolveAppActions(appId, context).header);
  return {
    isSearchActive,
    searchQuery,
    setSearchQuery,
    onBack: back,
    showBackArrow: isSearchActive || canBack,
    headerActions,
    onAction,
  };
}

function onAction(action: AppAction) {
  if (action.kind === 'command') return runNavCommand(action.id);
  const route = mobileRouteForItem(action.to);
  if (route) router.navigate(route);
}
