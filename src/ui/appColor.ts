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

const GREY = NAVIGATION_DATA.find(({ id }) => id === 'configuracion')?.color;

/** Of a switch that is on: in grey it would look off. */
export function useOnColor() {
  const color = useAppColor();
  return color === GREY ? colors.accent : color;
}

function controlColors(color: string): AppControlColors {
  const catalog = NAVIGATION_DATA.find(({ id }) => id === 'catalogo');
  if (color === catalog?.color) return CATALOG_CONTROLS;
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
