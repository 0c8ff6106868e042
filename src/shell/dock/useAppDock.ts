/*
 * Works out the dock for the current screen as one value: either not visible, or the app's
 * colours, its shortcuts, the anchor button, and the state of the menu and the customize sheet.
 * Path, app, shell state and keyboard come from hooks; useDockItems and useAppMenuItems turn them
 * into entries, and resolveDockSlots parts the principal one from the others. Menu and sheet share
 * one piece of state, so they can't both be open; the anchor sets it and close clears it.
 */
import { usePathname } from 'expo-router';
import { useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { appHasDock } from '@/core/navigation/appActions';
import type { NavApp } from '@/core/navigation/navigationData';
import { useAlerts } from '@/domain/alerts/alertsUiStore';
import { colors } from '@/ui/tokens';
import { NAV_ICONS } from '../navIcons';
import { useShellStore } from '../shellStore';
import { APP_ICON_ASSETS } from './appIconAssets';
import {
  activePillBg,
  DOCK_GAP,
  DOCK_HEIGHT,
  dockBottomOffset,
  INACTIVE_ROUTE_INK,
} from './dockConstants';
import { type DockItem, resolveDockSlots } from './dockItems';
import type { GlassMenuItem } from './GlassMenu';
import { useAppMenuItems } from './useAppMenuItems';
import { useCurrentApp } from './useCurrentApp';
import { useDockItems } from './useDockItems';
import { useKeyboardVisible } from './useKeyboardVisible';
import { useOpenRoute } from './useOpenRoute';

type Opening = {
  readonly open: boolean;
  readonly close: () => void;
};

export type VisibleDock = {
  readonly visible: true;
  readonly appId: string;
  readonly appColor: string;
  readonly activePillBg: string;
  readonly menuBottom: number;
  readonly otherItems: readonly DockItem[];
  readonly primary: DockItem | null;
  readonly anchor: DockItem;
  readonly menu: Opening & { readonly items: readonly GlassMenuItem[] };
  readonly customize: Opening;
};

/**
 * The visible flag tells the two apart, so a caller has to test it before it can read the other
 * fields.
 */
type AppDockModel = { readonly visible: false } | VisibleDock;

const TERMINAL_ROUTE = '/pos';

/** What the dock holds on the open screen. */
export function useAppDock(): AppDockModel {
  const path = usePathname();
  const app = useCurrentApp();
  const open = useOpenRoute();
  const isHidden = useShellStore((state) => state.isDockHidden);
  const isTyping = useKeyboardVisible();
  // With a bottom inset of 34 this is 34 + 4 + 60 + 8 = 106; with no inset it is 72.
  const menuBottom = dockBottomOffset(useSafeAreaInsets().bottom) + DOCK_HEIGHT + DOCK_GAP;
  const [opened, setOpened] = useState<'menu' | 'customize' | null>(null);
  const close = () => setOpened(null);
  const pendingOnlineOrders = useAlerts().find(({ id }) => id === 'online')?.count ?? null;
  const items = useDockItems(app, { path, open, pendingOnlineOrders });
  const menuItems = useAppMenuItems(app, { path, open, isOpen: opened === 'menu' });

  // This has to stay below the hooks above: React needs the same hooks in the same order on each
  // render, whether the dock shows or not.
  if (!app || !appHasDock(app.id) || isHidden || isTyping) return { visible: false };
  // On the terminal's own path the app's principal item stands; on the app's other paths the
  // terminal item overrides it.
  const isAwayFromTerminal = app.id === 'rurezo' && path !== TERMINAL_ROUTE;
  const terminal = isAwayFromTerminal ? terminalItem(() => open(TERMINAL_ROUTE)) : undefined;
  const { primary, others } = resolveDockSlots(items, terminal);
  return {
    visible: true,
    appId: app.id,
    appColor: app.color,
    activePillBg: activePillBg(app.color),
    menuBottom,
    otherItems: others,
    primary,
    anchor: anchorItem(app, setOpened),
    menu: { open: opened === 'menu', close, items: menuItems },
    customize: { open: opened === 'customize', close },
  };
}

/**
 * It is never active, since it is offered just where the path isn't the terminal's. As principal
 * is false, DockPicture gives it a pill and not a disc.
 */
const terminalItem = (press: () => void): DockItem => ({
  key: 'pos.terminal',
  Icon: NAV_ICONS.Monitor,
  image: null,
  label: 'Terminal',
  iconColor: INACTIVE_ROUTE_INK,
  labelColor: INACTIVE_ROUTE_INK,
  badge: null,
  active: false,
  principal: false,
  press,
});

/** The catalogue's dock follows its sections: there is nothing to arrange. */
const anchorItem = (app: NavApp, open: (part: 'menu' | 'customize') => void): DockItem => ({
  key: '__app',
  Icon: NAV_ICONS[app.icon],
  image: APP_ICON_ASSETS[app.id] ?? null,
  label: app.label,
  iconColor: app.color,
  labelColor: colors.textMuted,
  badge: null,
  active: false,
  principal: false,
  press: () => open('menu'),
  ...(app.id !== 'catalogo' && { onLongPress: () => open('customize') }),
});
