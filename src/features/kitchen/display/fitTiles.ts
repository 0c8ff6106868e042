import type { KdsPickupTicket } from '@/domain/kds/types';
import type { Tone } from './tone';
import { LEADING, type TypeSizes } from './useTypeSizes';

export const TILE_GAP = 12;
export const TILE_PADDING = 8;
const TILE_SIDES = 28;
const NARROWEST = 150;
const FEWEST_COLUMNS = 3;
/** Above the tiles of a section, for its title. */
const HEAD_HEIGHT = 70;
/** A digit of the heavy type and "hace 120 min", as parts of their size. */
const DIGIT_WIDTH = 0.65;
const AGE_WIDTH = 6.4;

export type Room = { width: number; height: number };

type TileRows = { tone: Tone; orders: readonly KdsPickupTicket[]; tiles: number };

/**
 * The width of a tile: three share a row, or more where the orders would otherwise not fit, for nobody
 * scrolls a screen on the wall.
 */
export function fitTiles(room: Room, sections: readonly TileRows[], sizes: TypeSizes) {
  const drawn = sections.filter(({ tiles }) => tiles > 0);
  const widthIn = (columns: number) =>
    Math.min(room.width * 0.3, (room.width - (columns - 1) * TILE_GAP) / columns);
  const heightIn = (columns: number) =>
    drawn.reduce((height, { tone, tiles }) => {
      const tileHeight = sizes[tone] + sizes.age + 2 * (LEADING + TILE_PADDING);
      return height + HEAD_HEIGHT + Math.ceil(tiles / columns) * (tileHeight + TILE_GAP);
    }, 0);
  const least = Math.max(NARROWEST, ...drawn.map((section) => textWidth(section, sizes)));
  let columns = FEWEST_COLUMNS;
  while (heightIn(columns) > room.height && widthIn(columns + 1) >= least) columns += 1;
  return Math.max(NARROWEST, Math.floor(widthIn(columns)));
}

function textWidth({ tone, orders }: TileRows, sizes: TypeSizes) {
  const digits = Math.max(...orders.map(({ orderNumber }) => String(orderNumber ?? '—').length));
  return Math.max(digits * DIGIT_WIDTH * sizes[tone], AGE_WIDTH * sizes.age) + TILE_SIDES;
}
