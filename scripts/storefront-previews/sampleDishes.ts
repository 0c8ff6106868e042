/**
 * Supplies six sample dishes whose pictures are SVG text, computed rather than stored. Each dish
 * describes its plate as layers of scattered ellipses; a generator started from the plate's seed
 * chooses place, size and turn of each piece, and the drawing puts table, shadow, plate, sauce and
 * pieces on top of one another. The pictures are made once, when the module loads, and the order
 * of the list is part of its contract, because drawStore names the dishes by position.
 */
export type Dish = { name: string; note: string; price: string; picture: string };

/** The same numbers at every run, so that a new drawing differs only where something was changed. */
function numbersFrom(seed: number) {
  // Must not start at 0 or a multiple of the modulus: multiplying would keep it at 0, and every
  // piece would land on the same spot.
  let state = seed;
  return (from: number, to: number) => {
    // The product stays far below 2^53, so the arithmetic is exact. Seed 11 gives 184877 first, a
    // fraction of about 0.00009, which makes the first angle almost 0.
    state = (state * 16_807) % 2_147_483_647;
    return from + (state / 2_147_483_647) * (to - from);
  };
}

type Plate = {
  seed: number;
  table: [string, string];
  plate: string;
  /** From the bottom of the plate to the top. */
  layers: {
    /**
     * Used in turn, not by chance: with four colors, piece 5 gets the second one.
     */
    colors: string[];
    count: number;
    /**
     * Smallest and largest half-width of a piece, in units of the 200 by 200 drawing.
     */
    size: [number, number];
    /**
     * The farthest a piece's centre can lie from the middle of the plate; its edge may reach
     * beyond.
     */
    spread: number;
    /**
     * How many times longer than wide a piece is; without it pieces are round.
     */
    long?: number;
  }[];
  /**
   * Colour of the inner disc; without it the disc takes the plate's colour.
   */
  sauce?: string;
};

/** A plate seen from above. */
function drawPlate({ seed, table, plate, layers, sauce }: Plate) {
  // All layers share one generator and each piece draws four numbers, so adding a piece, or
  // swapping two calls, moves everything drawn after it on this plate.
  const between = numbersFrom(seed);
  const pieces = layers.flatMap(({ colors, count, size, spread, long = 1 }) =>
    Array.from({ length: count }, (_, index) => {
      const angle = between(0, Math.PI * 2);
      // The square root spreads the pieces evenly over the area; without it they would crowd in
      // the middle. A draw of 0.25 with a spread of 50 gives a distance of 25.
      const distance = Math.sqrt(between(0, 1)) * spread;
      const x = 100 + Math.cos(angle) * distance;
      const y = 100 + Math.sin(angle) * distance;
      const width = between(...size);
      const turn = between(0, 180);
      const color = colors[index % colors.length];
      // Shadow, body and highlight are painted in this order and turn together, so the shadow
      // falls in a different direction for each piece.
      return `<g transform="translate(${x} ${y}) rotate(${turn})"><ellipse cx="1" cy="2" rx="${width * long}" ry="${width}" fill="#0003"/><ellipse rx="${width * long}" ry="${width}" fill="${color}"/><ellipse cx="${-width * 0.2}" cy="${-width * 0.3}" rx="${width * long * 0.6}" ry="${width * 0.35}" fill="#fff3"/></g>`;
    }),
  );
  // Several plates share one HTML page, where ids are common to all: with equal seeds, a second
  // plate would get the table colours of the first.
  const id = `t${seed}`;
  // With slice the drawing covers its box and loses the overhang: a box twice as wide as high
  // shows the middle 100 of the 200 units of height.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 200" preserveAspectRatio="xMidYMid slice">
    <defs><linearGradient id="${id}" x2="1" y2="1"><stop stop-color="${table[0]}"/><stop offset="1" stop-color="${table[1]}"/></linearGradient></defs>
    <rect x="-200" y="-200" width="600" height="600" fill="url(#${id})"/>
    <ellipse cx="106" cy="112" rx="84" ry="82" fill="#0004"/>
    <circle cx="100" cy="100" r="82" fill="${plate}"/><circle cx="100" cy="100" r="81" fill="none" stroke="#fff5" stroke-width="2"/>
    <circle cx="100" cy="100" r="64" fill="#0000000d"/><circle cx="100" cy="100" r="61" fill="${sauce ?? plate}"/>
    ${pieces.join('')}</svg>`;
}

const GREENS = ['#3f7d3a', '#6aa84f', '#8fc16a', '#2f5f34'];

export const DISHES: readonly Dish[] = [
  {
    name: 'Ensalada de la huerta',
    note: 'Hojas verdes, palta y rabanitos',
    price: '$6.900',
    picture: drawPlate({
      seed: 11,
      table: ['#b98a5e', '#8a5f3c'],
      plate: '#f4efe6',
      layers: [
        { colors: GREENS, count: 60, size: [7, 13], spread: 50, long: 1.7 },
        { colors: ['#d94f5c', '#f6d7da'], count: 12, size: [5, 8], spread: 42 },
        { colors: ['#d8df8a'], count: 7, size: [5, 8], spread: 36, long: 2 },
      ],
    }),
  },
  {
    name: 'Crema de zapallo',
    note: 'Con semillas tostadas',
    price: '$5.400',
    picture: drawPlate({
      seed: 23,
      table: ['#5d6a70', '#39444a'],
      plate: '#e9e3d8',
      sauce: '#e8932f',
      layers: [
        { colors: ['#f3b663'], count: 5, size: [4, 7], spread: 34, long: 4 },
        { colors: ['#5c7a3a', '#fff3dc'], count: 26, size: [2, 4], spread: 26, long: 1.7 },
      ],
    }),
  },
  {
    name: 'Ñoquis al pesto',
    note: 'Albahaca, nueces y queso maduro',
    price: '$8.900',
    picture: drawPlate({
      seed: 37,
      table: ['#d9cbb4', '#b7a486'],
      plate: '#39424a',
      sauce: '#5d7f3c',
      layers: [
        {
          colors: ['#f0dca6', '#e7cd8d', '#f6e7bd'],
          count: 34,
          size: [7, 9],
          spread: 44,
          long: 1.5,
        },
        { colors: ['#3f7d3a', '#a8743f'], count: 18, size: [3, 5], spread: 42, long: 1.8 },
      ],
    }),
  },
  {
    name: 'Congrio a la plancha',
    note: 'Papas doradas y limón',
    price: '$12.500',
    picture: drawPlate({
      seed: 41,
      table: ['#7b4a36', '#4d2b20'],
      plate: '#f7f3ea',
      layers: [
        { colors: ['#e5b45a', '#d79a3b'], count: 16, size: [8, 11], spread: 44 },
        { colors: ['#f2dcc0', '#e9c79e'], count: 4, size: [14, 17], spread: 18, long: 2 },
        { colors: ['#f4d94e', '#5b8c3e'], count: 10, size: [3, 6], spread: 34, long: 1.6 },
      ],
    }),
  },
  {
    name: 'Kuchen de arándanos',
    note: 'Masa tibia y crema batida',
    price: '$4.200',
    picture: drawPlate({
      seed: 53,
      table: ['#e9d8d4', '#cdb0ab'],
      plate: '#fdfaf5',
      sauce: '#d9a565',
      layers: [
        { colors: ['#3c3f74', '#54508f', '#2b2c57'], count: 62, size: [5, 7], spread: 50 },
        { colors: ['#fffaf0'], count: 4, size: [9, 13], spread: 14, long: 1.2 },
      ],
    }),
  },
  {
    name: 'Frutas de estación',
    note: 'Frutillas, kiwi y naranja',
    price: '$4.600',
    picture: drawPlate({
      seed: 67,
      table: ['#4f7a6d', '#2f5348'],
      plate: '#f1ede2',
      layers: [
        { colors: ['#f0953a', '#f4b04f'], count: 12, size: [10, 14], spread: 42 },
        { colors: ['#d93a48', '#e65a62'], count: 16, size: [7, 10], spread: 42, long: 1.2 },
        { colors: ['#9cc24c', '#c5dc7c'], count: 12, size: [6, 9], spread: 40 },
      ],
    }),
  },
];
