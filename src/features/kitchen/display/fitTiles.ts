import type { KdsCustomerBoard, KdsPickupTicket } from '@/domain/kitchen/screens/types';
import { space } from '@/ui/tokens';
import type { Tone } from './tone';
import { LEADING, type TypeSizes } from './useTypeSizes';

export const TILE_GAP = 12;
export const TILE_PADDING = 8;
const TILE_BORDER = 2;
const TILE_EDGES = 2 * (TILE_PADDING + TILE_BORDER);
const NARROWEST = 150;
const FEWEST_COLUMNS = 3;
/** What is ready matters to guests; of the rest they needn't see every order. */
const PREPARING_LIMIT = 8;
/** A digit of the heavy type and "hace 120 min", as parts of their size. */
const DIGIT_WIDTH = 0.65;
const AGE_WIDTH = 6.4;

export type Room = { width: number; height: number };

/**
 * Nobody scrolls a screen on the wall. Three tiles share a row, or more where the orders would otherwise
 * not fit; where they still don't, fewer of those in preparation get one.
 */
export function fitTiles(room: Room, { ready, preparing }: KdsCustomerBoard, sizes: TypeSizes) {
  const headHeight = sizes.heading + LEADING + space.lg;
  const rowHeight = (tone: Tone) => sizes[tone] + sizes.age + 2 * LEADING + TILE_EDGES + TILE_GAP;
  const heightOf = (tone: Tone, tiles: number, columns: number) =>
    tiles > 0 ? headHeight + Math.ceil(tiles / columns) * rowHeight(tone) : 0;
  const widthIn = (columns: number) =>
    Math.min(room.width * 0.3, (room.width - (columns - 1) * TILE_GAP) / columns);

  const wanted = Math.min(preparing.length, PREPARING_LIMIT + 1);
  const isTooHigh = (columns: number) =>
    heightOf('ready', ready.length, columns) + heightOf('preparing', wanted, columns) > room.height;
  const least = Math.max(
    NARROWEST,
    textWidth('ready', ready, sizes),
    textWidth('preparing', preparing, sizes),
  );
  let columns = FEWEST_COLUMNS;
  while (isTooHigh(columns) && widthIn(columns + 1) >= least) columns += 1;
  const tileWidth = Math.max(NARROWEST, Math.floor(widthIn(columns)));

  const inRow = Math.floor((room.width + TILE_GAP) / (tileWidth + TILE_GAP));
  const left = room.height - heightOf('ready', ready.length, inRow) - headHeight;
  const fitting = Math.floor(left / rowHeight('preparing')) * inRow;
  // Without room for a single row, they are below the edge anyway.
  const isCut = fitting > 1 && fitting < wanted;
  return { tileWidth, preparingLimit: isCut ? fitting - 1 : PREPARING_LIMIT };
}

function textWidth(tone: Tone, orders: readonly KdsPickupTicket[], sizes: TypeSizes) {
  if (orders.length === 0) return 0;
  const digits = Math.max(...orders.map(({ orderNumber }) => String(orderNumber ?? '—').length));
  return Math.max(digits * DIGIT_WIDTH * sizes[tone], AGE_WIDTH * sizes.age) + TILE_EDGES;
}
