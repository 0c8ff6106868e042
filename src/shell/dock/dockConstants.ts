/** What floating elements above the dock reckon with. */
export const DOCK_HEIGHT = 60;
/** Between the dock and its menu. */
export const DOCK_GAP = 8;
export const DOCK_ANCHOR_WIDTH = 64;
export const QUICK_ACTIONS_SIZE = 52;
export const DOCK_ICON_SIZE = 32;
export const INACTIVE_ROUTE_INK = 'rgba(255,255,255,0.5)';

const MIN_SLOT_WIDTH = 56;
const ROW_INSET = 4;
const SLOT_GAP = 4;

export const dockBottomOffset = (bottomInset: number) => Math.max(0, bottomInset) + 4;

/**
 * The least width of a slot: those that all have room share what is left, so that a longer label takes
 * nothing from the others. Else the row scrolls, and shows as many as fit whole: half a slot has half a label.
 */
export function dockSlotWidth(rowWidth: number, slotCount: number) {
  const room = Math.max(0, rowWidth - 2 * ROW_INSET) + SLOT_GAP;
  const fitting = Math.floor(room / (MIN_SLOT_WIDTH + SLOT_GAP));
  if (slotCount <= fitting) return MIN_SLOT_WIDTH;
  return Math.max(MIN_SLOT_WIDTH, Math.floor(room / Math.max(1, fitting)) - SLOT_GAP);
}

/** A light wash of the app's colour, or of white when the colour can't be read. */
export function activePillBg(color: string) {
  const digits = color.replace('#', '');
  const channels = [0, 2, 4].map((start) => Number.parseInt(digits.slice(start, start + 2), 16));
  const [red, green, blue] = channels.some(Number.isNaN) ? [255, 255, 255] : channels;
  return `rgba(${red},${green},${blue},0.28)`;
}
