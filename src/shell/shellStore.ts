import type { PropsWithChildren } from 'react';
import { createStore, useStore } from 'zustand';
import type { NavIcon } from './navIcons';

export type ShellQuickAction = {
  readonly id: string;
  readonly label: string;
  readonly icon: NavIcon;
  /** Marks the current choice among alternatives. */
  readonly active?: boolean;
  readonly onPress: () => void;
};

type ShellFields = {
  /** Phone: the navigation panel is showing. */
  readonly isDrawerOpen: boolean;
  /** The app picked on the rail, whose panel shows in place of the open screen's app. */
  readonly focusedAppId: string | null;
  /** The overlay with all apps is showing. */
  readonly isRailExpanded: boolean;
  readonly isSearchActive: boolean;
  readonly searchQuery: string;
  readonly quickActions: readonly ShellQuickAction[];
  /** The open screen is about to offer some: the dock leaves room for their button. */
  readonly expectsQuickActions: boolean;
  /** Tablet: the navigation column is hidden. */
  readonly isSidebarCollapsed: boolean;
  readonly isDockHidden: boolean;
  /** The open screen stands on the counter: nothing on it is for staff. */
  readonly isForGuests: boolean;
};

export type ShellState = ShellFields & {
  readonly setQuickActions: (actions: readonly ShellQuickAction[]) => void;
  readonly setDrawerOpen: (isOpen: boolean) => void;
  readonly setSidebarCollapsed: (isCollapsed: boolean) => void;
  readonly setDockHidden: (isHidden: boolean) => void;
  readonly setFocusedApp: (appId: string | null) => void;
  readonly toggleRailExpanded: () => void;
  readonly openSearch: () => void;
  readonly closeSearch: () => void;
  readonly setSearchQuery: (query: string) => void;
  readonly closeAll: () => void;
};

/** The panel starts open: the landing's redirect is the first change of path, and closes it. */
const INITIAL_FIELDS: ShellFields = {
  isDrawerOpen: true,
  focusedAppId: null,
  isRailExpanded: false,
  isSearchActive: false,
  searchQuery: '',
  quickActions: [],
  expectsQuickActions: false,
  isSidebarCollapsed: false,
  isDockHidden: false,
  isForGuests: false,
};

const CLOSED_SEARCH = { isSearchActive: false, searchQuery: '' };

export const shellStore = createStore<ShellState>()((set) => ({
  ...INITIAL_FIELDS,
  setQuickActions: (quickActions) => set({ quickActions }),
  setDrawerOpen: (isDrawerOpen) => set({ isDrawerOpen }),
  setSidebarCollapsed: (isSidebarCollapsed) => set({ isSidebarCollapsed }),
  setDockHidden: (isDockHidden) => set({ isDockHidden }),
  setFocusedApp: (focusedAppId) => set({ focusedAppId }),
  toggleRailExpanded: () => set(({ isRailExpanded }) => ({ isRailExpanded: !isRailExpanded })),
  openSearch: () => set({ isSearchActive: true }),
  closeSearch: () => set(CLOSED_SEARCH),
  setSearchQuery: (searchQuery) => set({ searchQuery }),
  closeAll: () => set({ isDrawerOpen: false, focusedAppId: null, ...CLOSED_SEARCH }),
}));

export const useShellStore = <T>(selector: (state: ShellState) => T) =>
  useStore(shellStore, selector);

/** For the next person who signs in on this device. */
export function resetShellState() {
  shellStore.setState(INITIAL_FIELDS);
}

/** Marks where the shell begins; its state lives in this module. */
export function ShellProvider({ children }: PropsWithChildren) {
  return children;
}
