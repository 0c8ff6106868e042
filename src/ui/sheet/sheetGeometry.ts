import { SHEET_HEADER_HEIGHT } from './sheetTokens';

const TOP_GAP = 10;
const WIDE_WINDOW = 768;
const WIDE_PANEL = 560;
const MIN_PERCENT = 28;
const OVERFLOW_SLACK = 4;
const CLOSE_SHARE = 0.4;
const CLOSE_DISTANCE = 160;
const CLOSE_VELOCITY = 1000;

type SheetBox = {
  windowWidth: number;
  windowHeight: number;
  topInset: number;
  contentHeight: number;
  isFull: boolean;
};

export function sheetGeometry(box: SheetBox) {
  const { windowWidth, windowHeight, topInset, contentHeight, isFull } = box;
  const topLine = topInset + TOP_GAP;
  const panelH = windowHeight - topLine;
  const width = windowWidth < WIDE_WINDOW ? windowWidth : WIDE_PANEL;
  const fitted = Math.min(Math.max(contentHeight, (MIN_PERCENT * windowHeight) / 100), panelH);
  return { topLine, panelH, width, baseHeight: isFull ? panelH : fitted };
}

/** While the user types, a list that gets shorter must not pull the sheet down. */
export const keyboardHold = (held: number, baseHeight: number, keyboardHeight: number) =>
  keyboardHeight > 0 ? Math.max(held, baseHeight) : 0;

export const shouldExpandSheet = (
  contentHeight: number,
  viewportHeight: number,
  keyboardHeight: number,
) =>
  keyboardHeight === 0 &&
  Number.isFinite(contentHeight) &&
  Number.isFinite(viewportHeight) &&
  viewportHeight > 0 &&
  contentHeight > viewportHeight + OVERFLOW_SLACK;

/** `dragged` is how far below its rest the sheet was let go. */
export function closesOnRelease(dragged: number, restH: number, velocityY: number) {
  'worklet';
  return dragged > Math.min(CLOSE_SHARE * restH, CLOSE_DISTANCE) || velocityY > CLOSE_VELOCITY;
}

/** 72 % of the window, raised by a header accessory, and never more than 86 %. */
export const formBodyMaxHeight = (windowHeight: number, headerInset: number) =>
  Math.min(
    0.86 * windowHeight,
    0.72 * windowHeight + Math.max(0, headerInset - SHEET_HEADER_HEIGHT),
  );
