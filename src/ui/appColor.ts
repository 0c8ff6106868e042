import { useSyncExternalStore } from 'react';
import { NAVIGATION_DATA } from '@/core/navigation/navigationData';
import { colors } from './tokens';
import { setTypingColor } from './typingColor';

export type AppControlColors = {
  /** Texts, icons and outlines of controls. */
  accent: string;
  primary: string;
  onPrimary: string;
  /** The fill of a chosen option. */
  selection: string;
  onSelection: string;
  /** The fill of an option that is not chosen. */
  inactive: string;
};

const CATALOG_CONTROLS: AppControlColors = {
  accent: colors.catalogAccent,
  primary: colors.catalogAction,
  onPrimary: colors.text,
  selection: colors.catalogSelection,
  onSelection: colors.catalogAccent,
  inactive: colors.navGlassTop,
};

let appColor: string = colors.accent;
const listeners = new Set<() => void>();

function subscribe(listener: () => void) {
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
  };
}

function colorForPath(path: string) {
  const app = NAVIGATION_DATA.find(
    ({ basePath }) => basePath.length > 1 && path.startsWith(basePath),
  );
  return app?.color ?? colors.accent;
}

/** `path` is the router's path without its route groups. */
export function setAppColorFromPath(path: string) {
  const next = colorForPath(path);
  if (next === appColor) return;
  appColor = next;
  setTypingColor(next);
  for (const listener of [...listeners]) listener();
}

const currentAppColor = () => appColor;

export function useAppColor() {
  return useSyncExternalStore(subscribe, currentAppColor, currentAppColor);
}

const colorOf = (appId: string) => NAVIGATION_DATA.find(({ id }) => id === appId)?.color;
const GREY = colorOf('configuracion');
const RED = colorOf('kds');

/** Of a switch that is on: in grey it would look off. */
export function useOnColor() {
  const color = useAppColor();
  return color === GREY ? colors.accent : color;
}

/** Whether the app's own buttons look like those that delete. */
export const useIsAppRed = () => useAppColor() === RED;

function controlColors(color: string): AppControlColors {
  if (color === colorOf('catalogo')) return CATALOG_CONTROLS;
  return {
    accent: color,
    primary: color,
    onPrimary: colors.onAccent,
    selection: color,
    onSelection: colors.onAccent,
    inactive: colors.surfaceAlt,
  };
}

export function useAppControlColors() {
  return controlColors(useAppColor());
}
