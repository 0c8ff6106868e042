/*
 * Holds the restaurant's menu and its modifier offers as plain data, along with the types that
 * describe them. Everything is linked by name: a product lists its offers by their key in
 * SAMPLE_OFFERS, a combo lists its parts by product name, and a category names its parent. Names
 * therefore act as keys, and a renamed product, category or offer must be renamed wherever it is
 * mentioned, also in the sample orders and menus.
 */
import type { DiningMode } from '../records/catalog';

/** The sample restaurant's menu, as its owner would write it down. Prices in pesos. */

export type SampleVariant = { name: string; price: number; barcode?: string };

/** Parts by name: what always comes, and what the guest chooses from. */
type SampleCombo = {
  /**
   * Product names that come with each combo without a choice, such as 'Ensalada chilena' in the
   * 'Colación'.
   */
  fixed: string[];
  /**
   * The guest takes between min and max of the products named in `of`. With both at 1, as in the
   * 'Colación', exactly one dish and one drink are chosen.
   */
  choices: { name: string; min: number; max: number; of: string[] }[];
};

/**
 * Optional fields are left out when they don't apply, so a plain dish is just a name and a price.
 */
export type SampleProduct = {
  name: string;
  /**
   * Whole pesos. For goods sold by weight it is the price of a kilo, and for an open price it is
   * 0, because the amount is typed at the sale.
   */
  price: number;
  about?: string;
  /** More than one form; the price above is then the first one's. */
  variants?: SampleVariant[];
  /** Modifier groups by name, see `SAMPLE_OFFERS`. */
  offers?: string[];
  /**
   * The product's own price covers the parts. The 'Colación' costs 9900, while 'Pollo arvejado' at
   * 8500, 'Ensalada chilena' at 3900 and a can at 1990 would list at 14,390.
   */
  combo?: SampleCombo;
  /**
   * Left out for products sold by the piece.
   */
  sellBy?: 'WEIGHT' | 'OPEN';
  /**
   * Text rather than a number, so that the leading zeros of '00042' survive.
   */
  barcode?: string;
  /**
   * Kept apart from the price: the returnable bottle has a price of 2500 and a deposit of 500.
   */
  deposit?: number;
  /**
   * Marked on each drink, not on its category, so a new beer or wine needs the flag of its own.
   */
  adultsOnly?: boolean;
  /**
   * For what can't be made at once, such as the whole cake that needs a day's notice.
   */
  requiresConfirmation?: boolean;
};

/**
 * A category lists its products in place, so a product belongs to the category that it is written
 * under.
 */
export type SampleCategory = {
  /**
   * The sample menus choose their products by this name, and `parent` refers to it too.
   */
  name: string;
  color: string;
  /**
   * Matches the station of a printer: 'COCINA' has one among the sample printers, 'BARRA' has
   * none. Null is for goods that nobody prepares, such as those of the 'Almacén'.
   */
  station: string | null;
  /** The category that it is part of, which comes before it. */
  parent?: string;
  /**
   * Names should be unique over the whole menu, not just within a category, since orders, recipes
   * and combos give the name alone.
   */
  products: SampleProduct[];
};

/**
 * Order matters where a category has a parent: 'Cervezas y copas' stands after 'Bebidas'. Where a
 * product has variants, its price repeats that of the first one, as with 'Jugo natural' at 3200,
 * whose 'Chirimoya' costs 3900. Change both together.
 */
export const SAMPLE_MENU: SampleCategory[] = [
  {
    name: 'Para empezar',
    color: '#F97316',
    station: 'COCINA',
    products: [
      { name: 'Empanada de pino', price: 3200, about: 'Al horno, con huevo y aceituna' },
      { name: 'Empanadas de queso', price: 4900, about: 'Cuatro, fritas' },
      { name: 'Sopaipillas con pebre', price: 2990 },
      { name: 'Machas a la parmesana', price: 11900, about: 'Doce unidades' },
      { name: 'Ceviche de reineta', price: 10900 },
      { name: 'Choritos a la chalaca', price: 7900 },
      { name: 'Tabla para compartir', price: 18900, about: 'Para tres o cuatro personas' },
    ],
  },
  {
    name: 'Platos de fondo',
    color: '#DC2626',
    station: 'COCINA',
    products: [
      { name: 'Pastel de choclo', price: 9900, about: 'En greda, con pollo y pino' },
      { name: 'Cazuela de vacuno', price: 8900 },
      {
        name: 'Lomo a lo pobre',
        price: 14900,
        about: 'Con papas fritas, cebolla y dos huevos',
        offers: ['Punto de la carne', 'Agregados'],
      },
      { name: 'Plateada al horno', price: 13900, offers: ['Acompañamiento'] },
      { name: 'Merluza frita', price: 9900, offers: ['Acompañamiento'] },
      { name: 'Salmón a la plancha', price: 14500, offers: ['Acompañamiento'] },
      { name: 'Pollo arvejado', price: 8500, offers: ['Acompañamiento'] },
      { name: 'Porotos con riendas', price: 7500 },
      { name: 'Charquicán', price: 7900 },
      { name: 'Chorrillana', price: 15900, about: 'Para dos', offers: ['Agregados'] },
      {
        name: 'Pizza de la casa',
        price: 8900,
        variants: [
          { name: 'Mediana', price: 8900 },
          { name: 'Familiar', price: 13900 },
        ],
      },
    ],
  },
  {
    name: 'Sándwiches',
    color: '#D97706',
    station: 'COCINA',
    products: [
      { name: 'Completo italiano', price: 3500, offers: ['Sin'] },
      { name: 'Barros Luco', price: 7900, offers: ['Agregados'] },
      {
        name: 'Churrasco italiano',
        price: 8500,
        offers: ['Agregados a elección', 'Salsas a elección', 'Sin'],
      },
      { name: 'Chacarero', price: 8200, offers: ['Agregados', 'Sin'] },
      { name: 'Lomito palta mayo', price: 8900, offers: ['Agregados', 'Sin'] },
      { name: 'Mechada luco', price: 9200, offers: ['Agregados'] },
      { name: 'Ave palta', price: 5900 },
      { name: 'Hamburguesa de lentejas', price: 7900, offers: ['Agregados'] },
    ],
  },
  {
    name: 'Acompañamientos',
    color: '#65A30D',
    station: 'COCINA',
    products: [
      {
        name: 'Papas fritas',
        price: 3500,
        variants: [
          { name: 'Individual', price: 3500 },
          { name: 'Para compartir', price: 5900 },
        ],
        offers: ['Salsas'],
      },
      { name: 'Ensalada chilena', price: 3900 },
      { name: 'Ensalada surtida', price: 4500 },
      { name: 'Puré de papas', price: 2900 },
      { name: 'Arroz graneado', price: 2500 },
      { name: 'Palta molida', price: 2990 },
    ],
  },
  {
    name: 'Postres',
    color: '#DB2777',
    station: 'COCINA',
    products: [
      { name: 'Mote con huesillos', price: 3500 },
      { name: 'Leche asada', price: 2990 },
      { name: 'Torta tres leches', price: 3990 },
      { name: 'Kuchen de nuez', price: 3990 },
      { name: 'Sémola con leche', price: 2990 },
      {
        name: 'Torta entera por encargo',
        price: 28900,
        about: 'Quince personas, con un día de aviso',
        requiresConfirmation: true,
      },
    ],
  },
  {
    name: 'Bebidas',
    color: '#0891B2',
    station: 'BARRA',
    products: [
      {
        name: 'Bebida en lata',
        price: 1990,
        variants: [
          { name: 'Cola', price: 1990 },
          { name: 'Cola cero', price: 1990 },
          { name: 'Limón', price: 1990 },
          { name: 'Naranja', price: 1990 },
        ],
      },
      {
        name: 'Agua mineral',
        price: 1790,
        variants: [
          { name: 'Sin gas', price: 1790 },
          { name: 'Con gas', price: 1790 },
        ],
      },
      {
        name: 'Jugo natural',
        price: 3200,
        variants: [
          { name: 'Frutilla', price: 3200 },
          { name: 'Piña', price: 3200 },
          { name: 'Chirimoya', price: 3900 },
        ],
      },
      { name: 'Limonada menta jengibre', price: 3500 },
      { name: 'Bebida retornable 1,25 L', price: 2500, deposit: 500, barcode: '7801234500017' },
      { name: 'Té helado de la casa', price: 2800 },
    ],
  },
  {
    name: 'Cafetería',
    color: '#92400E',
    station: 'BARRA',
    products: [
      { name: 'Espresso', price: 1990 },
      { name: 'Cortado', price: 2400, offers: ['Leche'] },
      {
        name: 'Cappuccino',
        price: 2900,
        variants: [
          { name: 'Chico', price: 2900 },
          { name: 'Grande', price: 3600 },
        ],
        offers: ['Leche'],
      },
      { name: 'Té o infusión', price: 1900 },
      { name: 'Chocolate caliente', price: 3200, offers: ['Leche'] },
      { name: 'Medialuna', price: 1500 },
    ],
  },
  {
    name: 'Cervezas y copas',
    color: '#CA8A04',
    station: 'BARRA',
    parent: 'Bebidas',
    products: [
      { name: 'Schop 500 cc', price: 3900, adultsOnly: true },
      { name: 'Cerveza artesanal', price: 4500, adultsOnly: true },
      { name: 'Copa de carmenere', price: 4200, adultsOnly: true },
      { name: 'Botella de cabernet', price: 16900, adultsOnly: true },
      { name: 'Pisco sour', price: 4900, adultsOnly: true },
      { name: 'Terremoto', price: 4500, adultsOnly: true },
    ],
  },
  {
    name: 'Almacén',
    color: '#7C3AED',
    station: null,
    products: [
      {
        name: 'Queso de campo',
        price: 12900,
        about: 'Precio por kilo',
        sellBy: 'WEIGHT',
        // The scale prints it within a longer code.
        barcode: '00042',
      },
      { name: 'Aceitunas de Azapa', price: 8900, about: 'Precio por kilo', sellBy: 'WEIGHT' },
      { name: 'Pan amasado', price: 600, barcode: '7801234500024' },
      { name: 'Mermelada de la casa', price: 4900, barcode: '7801234500031' },
      { name: 'Varios', price: 0, about: 'El precio se escribe al vender', sellBy: 'OPEN' },
    ],
  },
  {
    name: 'Combos',
    color: '#E11D48',
    station: 'COCINA',
    products: [
      {
        name: 'Colación',
        price: 9900,
        about: 'Plato del día, ensalada y bebida',
        combo: {
          fixed: ['Ensalada chilena'],
          choices: [
            { name: 'Plato', min: 1, max: 1, of: ['Pollo arvejado', 'Charquicán'] },
            { name: 'Bebida', min: 1, max: 1, of: ['Bebida en lata', 'Agua mineral'] },
          ],
        },
      },
    ],
  },
];

/**
 * An exception to an offer's usual limits, naming just what differs. A zero is a value here and
 * not a gap: `free: 0` takes free choices away.
 */
export type SampleRule = { min?: number; max?: number; free?: number };

/**
 * One way of offering a group. The same group can be offered in several ways, each under a key of
 * its own.
 */
export type SampleOffer = {
  /**
   * The group's name, which may differ from the key: 'Agregados' and 'Agregados a elección' both
   * offer the group 'Agregados', one with a shared pool and one without. 'Sin' offers
   * 'Ingredientes'.
   */
  group: string;
  /**
   * The number is what the option adds to the product's price, so 0 means no surcharge. 'Ensalada
   * chilena' as a side adds 700, while the other sides add nothing.
   */
  options: [name: string, price: number][];
  /**
   * The sample offers that set this also set min to 1, so that the two agree. Keep them in step.
   */
  required?: boolean;
  min?: number;
  /**
   * The one limit that must be given. In the 'Salsas' offer it is 3, which equals the number of
   * sauces.
   */
  max: number;
  /**
   * How many choices cost nothing. With one free, two sauces at 500 add 500 to individual fries.
   * 'Para compartir' has two free, so the same sauces add nothing.
   */
  free?: number;
  /**
   * Turns the meaning around: the options of 'Sin' name what to leave out, which is why they all
   * cost 0.
   */
  removesIngredients?: boolean;
  /** Groups that name the same pool share its free choices. */
  pool?: { name: string; credits: number };
  /**
   * By way of dining; a mode that isn't listed has no exception. For delivery the sauces go down
   * to two with none free, so both are paid: 1000.
   */
  inMode?: Partial<Record<DiningMode, SampleRule>>;
  /** By the name of the variant. */
  forVariant?: Record<string, SampleRule>;
};

/**
 * Shared by the two 'Agregados' offers, so a price changed here changes in both.
 */
const extras: [string, number][] = [
  ['Palta', 1500],
  ['Queso', 1200],
  ['Huevo frito', 900],
  ['Tocino', 1500],
  ['Champiñones', 1300],
];
/**
 * Likewise shared by both sauce offers.
 */
const sauces: [string, number][] = [
  ['Pebre', 500],
  ['Mayonesa casera', 500],
  ['Ají verde', 500],
];
/**
 * Two free choices over extras and sauces together, not two of each. On a 'Churrasco italiano',
 * one 'Palta' and one 'Pebre' use them up. Both offers must name this same pool for that to work.
 */
const sharedChoices = { name: 'Dos a elección', credits: 2 };

/** How products offer modifier groups. */
export const SAMPLE_OFFERS: Record<string, SampleOffer> = {
  'Punto de la carne': {
    group: 'Punto de la carne',
    options: [
      ['A la inglesa', 0],
      ['Tres cuartos', 0],
      ['Bien cocida', 0],
    ],
    required: true,
    min: 1,
    max: 1,
  },
  Acompañamiento: {
    group: 'Acompañamiento',
    options: [
      ['Papas fritas', 0],
      ['Puré', 0],
      ['Arroz', 0],
      ['Ensalada chilena', 700],
    ],
    required: true,
    min: 1,
    max: 1,
  },
  Agregados: { group: 'Agregados', options: extras, max: 5 },
  'Agregados a elección': { group: 'Agregados', options: extras, max: 5, pool: sharedChoices },
  'Salsas a elección': { group: 'Salsas', options: sauces, max: 3, pool: sharedChoices },
  Salsas: {
    group: 'Salsas',
    options: sauces,
    max: 3,
    free: 1,
    inMode: { DELIVERY: { max: 2, free: 0 } },
    forVariant: { 'Para compartir': { free: 2 } },
  },
  Sin: {
    group: 'Ingredientes',
    options: [
      ['Tomate', 0],
      ['Mayonesa', 0],
      ['Palta', 0],
    ],
    max: 3,
    removesIngredients: true,
  },
  Leche: {
    group: 'Leche',
    options: [
      ['Entera', 0],
      ['Descremada', 0],
      ['Sin lactosa', 400],
      ['De almendras', 700],
    ],
    max: 1,
  },
};
