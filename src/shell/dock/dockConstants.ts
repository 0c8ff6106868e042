/** What floating elements above the dock reckon with. */
export const DOCK_HEIGHT = 60;
/** Between the dock and its menu. */
export const DOCK_GAP = 8;
export const DOCK_ANCHOR_WIDTH = 64;
/** The least of a shortcut. Equal shares of the row would cut the longest labels on small phones. */
export const DOCK_SLOT_WIDTH = 48;
export const QUICK_ACTIONS_SIZE = 52;
export const DOCK_ICON_SIZE = 32;
export const INACTIVE_ROUTE_INK = 'rgba(255,255,255,0.5)';

export const dockBottomOffset = (bottomInset: number) => Math.max(0, bottomInset) + 4;

/** A light wash of the app's colour, or of white when the colour can't be read. */
export function activePillBg(color: string) {
  const digits = color.replace('#', '');
  const channels = [0, 2, 4].map((start) => Number.parseInt(digits.slice(start, start + 2), 16));
  const [red, green, blue] = channels.some(Number.isNaN) ? [255, 255, 255] : channels;
  return `rgba(${red},${green},${blue},0.28)`;
}
