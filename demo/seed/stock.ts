/** The sample restaurant's store room and recipes, as its cook would write them down. */

type SampleItem = {
  /**
   * Recipes, batches and suppliers below refer to an item by this name, so a renamed item has to
   * be renamed there too.
   */
  name: string;
  /**
   * Stock, reorder level, cost and the quantities in recipes all count in this unit. Coffee is
   * kept in grams: stock 12000, 22 pesos each, so the 9 g of an Espresso cost 198.
   */
  unit: string;
  /**
   * A decimal as text, such as '7.25'. It may be '0', as with Machas.
   */
  stock: string;
  /** Ordered again at this level. */
  low?: string;
  /** Pesos for one unit. */
  cost?: number;
  /**
   * Left out for what has no article number here: Merkén and Torta tres leches.
   */
  sku?: string;
  /**
   * Set for Reineta and Torta tres leches only; left out means no.
   */
  countedAtOpening?: boolean;
};

/**
 * Two items start below their reorder level, so that a shortage can be seen from the first day:
 * Reineta with 1.5 of 4 and Machas with 0 of 72. Merkén and Torta tres leches have no level.
 */
export const SAMPLE_ITEMS: SampleItem[] = [
  { name: 'Harina', unit: 'kg', stock: '80', low: '15', cost: 950, sku: 'SEC-001' },
  { name: 'Carne molida', unit: 'kg', stock: '32', low: '8', cost: 8900, sku: 'CAR-001' },
  { name: 'Posta para mechar', unit: 'kg', stock: '40', low: '10', cost: 9800, sku: 'CAR-002' },
  { name: 'Lomo liso', unit: 'kg', stock: '28', low: '6', cost: 13900, sku: 'CAR-003' },
  { name: 'Pechuga de pollo', unit: 'kg', stock: '35', low: '8', cost: 5900, sku: 'CAR-004' },
  { name: 'Vienesas', unit: 'unidad', stock: '400', low: '60', cost: 210, sku: 'CAR-005' },
  {
    name: 'Reineta',
    unit: 'kg',
    stock: '1.5',
    low: '4',
    cost: 11500,
    sku: 'MAR-001',
    countedAtOpening: true,
  },
  { name: 'Machas', unit: 'unidad', stock: '0', low: '72', cost: 390, sku: 'MAR-002' },
  { name: 'Cebolla', unit: 'kg', stock: '60', low: '15', cost: 900, sku: 'VER-001' },
  { name: 'Tomate', unit: 'kg', stock: '45', low: '10', cost: 1400, sku: 'VER-002' },
  { name: 'Palta', unit: 'kg', stock: '38', low: '10', cost: 4900, sku: 'VER-003' },
  { name: 'Choclo molido', unit: 'kg', stock: '50', low: '10', cost: 2900, sku: 'VER-004' },
  { name: 'Papa', unit: 'kg', stock: '120', low: '30', cost: 850, sku: 'VER-005' },
  { name: 'Queso mantecoso', unit: 'kg', stock: '24', low: '6', cost: 8900, sku: 'LAC-001' },
  { name: 'Queso de campo', unit: 'kg', stock: '7.25', low: '3', cost: 7600, sku: 'LAC-002' },
  { name: 'Leche entera', unit: 'L', stock: '90', low: '20', cost: 1050, sku: 'LAC-003' },
  { name: 'Huevo', unit: 'unidad', stock: '360', low: '90', cost: 220, sku: 'LAC-004' },
  { name: 'Pan de completo', unit: 'unidad', stock: '300', low: '60', cost: 190, sku: 'PAN-001' },
  { name: 'Pan frica', unit: 'unidad', stock: '260', low: '60', cost: 280, sku: 'PAN-002' },
  { name: 'Café en grano', unit: 'g', stock: '12000', low: '3000', cost: 22, sku: 'BAR-001' },
  // Bought at the fair: nobody wrote down what it cost.
  { name: 'Merkén', unit: 'g', stock: '850' },
  { name: 'Torta tres leches', unit: 'unidad', stock: '6', countedAtOpening: true, cost: 1600 },
];

/**
 * The quantity is in the item's own unit: 0.12 of Harina is 120 g. The third value is kept apart
 * from the quantity and left out where nothing is noted, as with Harina or Huevo.
 */
type SampleLine = [item: string, quantity: string, waste?: string];

/** What one unit sold takes. By the product's name; every one of its forms takes the same. */
export const SAMPLE_RECIPES: Record<string, SampleLine[]> = {
  'Empanada de pino': [
    ['Harina', '0.12'],
    ['Carne molida', '0.09'],
    ['Cebolla', '0.1', '0.12'],
    ['Huevo', '0.25'],
    ['Merkén', '1'],
  ],
  'Machas a la parmesana': [
    ['Machas', '12'],
    ['Queso mantecoso', '0.06'],
  ],
  'Ceviche de reineta': [
    ['Reineta', '0.22', '0.2'],
    ['Cebolla', '0.05', '0.12'],
  ],
  'Pastel de choclo': [
    ['Choclo molido', '0.3'],
    ['Carne molida', '0.12'],
    ['Cebolla', '0.1', '0.12'],
    ['Huevo', '0.5'],
  ],
  'Lomo a lo pobre': [
    ['Lomo liso', '0.25', '0.08'],
    ['Papa', '0.35', '0.15'],
    ['Cebolla', '0.15', '0.12'],
    ['Huevo', '2'],
  ],
  'Completo italiano': [
    ['Vienesas', '1'],
    ['Pan de completo', '1'],
    ['Tomate', '0.06'],
    ['Palta', '0.08', '0.3'],
  ],
  'Barros Luco': [
    ['Pan frica', '1'],
    ['Posta para mechar', '0.14', '0.05'],
    ['Queso mantecoso', '0.08'],
  ],
  'Ave palta': [
    ['Pan frica', '1'],
    ['Pechuga de pollo', '0.12'],
    ['Palta', '0.09', '0.3'],
  ],
  'Papas fritas': [['Papa', '0.3', '0.15']],
  'Torta tres leches': [['Torta tres leches', '1']],
  Espresso: [['Café en grano', '9']],
  Cortado: [
    ['Café en grano', '9'],
    ['Leche entera', '0.06'],
  ],
  Cappuccino: [
    ['Café en grano', '9'],
    ['Leche entera', '0.15'],
  ],
  'Queso de campo': [['Queso de campo', '1', '0.02']],
};

/**
 * Amounts are numbers here, whereas the recipes above write them as text.
 */
type SampleProduction = {
  /**
   * The one sample shares its name with the item it yields and with the product sold. The batch
   * fills the stock from which that product's recipe then takes 1 for each sale.
   */
  name: string;
  notes: string | null;
  /**
   * For the whole batch, not for one piece: 8 eggs go into twelve portions of cake.
   */
  takes: [item: string, quantity: number, waste?: number][];
  /**
   * In the unit of the item made: one batch of Torta tres leches brings 12.
   */
  yields: [item: string, quantity: number][];
};

/** What the kitchen makes ahead, for one batch. */
export const SAMPLE_PRODUCTION: SampleProduction[] = [
  {
    name: 'Torta tres leches',
    notes: 'Se enfría una noche.',
    takes: [
      ['Harina', 0.4],
      ['Huevo', 8],
      ['Leche entera', 1.5],
    ],
    yields: [['Torta tres leches', 12]],
  },
];

/**
 * These products have no entry in `SAMPLE_RECIPES`; their stock is counted in the product itself
 * instead of in ingredients.
 */
export type SampleResale = {
  product: string;
  /** One for each of the product's forms. */
  stock: string[];
  /**
   * One level for the product, however many forms it has. Mermelada de la casa starts below it,
   * with 8 of 10.
   */
  low?: string;
  /**
   * Also a single figure: the four forms of Bebida en lata share 620.
   */
  cost?: number;
};

/** What is sold as it was bought. */
export const SAMPLE_RESALE: SampleResale[] = [
  { product: 'Bebida en lata', stock: ['96', '72', '48', '54'], low: '24', cost: 620 },
  { product: 'Agua mineral', stock: ['60', '48'], low: '24', cost: 480 },
  { product: 'Cerveza artesanal', stock: ['72'], low: '24', cost: 1900 },
  { product: 'Mermelada de la casa', stock: ['8'], low: '10', cost: 2100 },
];

/**
 * The name is how other seeds find a supplier, so it has to be unique in the list.
 */
export type SampleSupplier = {
  name: string;
  contact: string;
  email: string;
  /**
   * Left out for Carnes del Maule, so that one supplier without a phone is among the samples.
   */
  phone?: string;
  /**
   * Text, since it has dots and may end in a letter, as 78.555.666-K does.
   */
  taxId: string;
  /**
   * Free wording such as '30 días' or 'Contado', not a number of days to reckon with.
   */
  terms: string;
  leadDays: number;
  /**
   * The pack size counts in the item's unit and the cost is for the whole pack. A sack of Harina
   * holds 25 kg for 22900, thus 916 a kilo, a little under the 950 noted for the item; the other
   * packs also come out slightly below their item's cost.
   */
  sells: [item: string, unit: string, packSize: string, cost: number][];
};

/**
 * The sample purchase orders repeat two of these names and the pack prices of their goods. Change
 * them here and there together.
 */
export const SAMPLE_SUPPLIERS: SampleSupplier[] = [
  {
    name: 'Distribuidora Los Andes',
    contact: 'Marcela Pizarro',
    email: 'pedidos@losandes.test',
    phone: '+56 9 5555 0142',
    taxId: '76.111.222-8',
    terms: '30 días',
    leadDays: 2,
    sells: [
      ['Harina', 'saco', '25', 22900],
      ['Papa', 'malla', '25', 19900],
      ['Cebolla', 'malla', '18', 14900],
      ['Café en grano', 'bolsa', '1000', 21500],
    ],
  },
  {
    name: 'Pesquera Caleta Portales',
    contact: 'Hernán Vidal',
    email: 'ventas@caletaportales.test',
    phone: '+56 9 5555 0177',
    taxId: '77.333.444-1',
    terms: 'Contado',
    leadDays: 1,
    sells: [
      ['Reineta', 'caja', '5', 56000],
      ['Machas', 'malla', '120', 45000],
    ],
  },
  {
    name: 'Carnes del Maule',
    contact: 'Rosa Bustamante',
    email: 'rosa@carnesdelmaule.test',
    taxId: '78.555.666-K',
    terms: '15 días',
    leadDays: 3,
    sells: [
      ['Carne molida', 'caja', '10', 87000],
      ['Lomo liso', 'caja', '12', 165000],
    ],
  },
];
