/*
 * Crosses words for goods, brands and forms into one list of products, from which the menu, the
 * stock and the suppliers are all drawn. Nothing is left to chance, so each run gives the same
 * names, prices and barcodes. A product's place in the list decides its price, codes, stock and
 * supplier, so adding or moving a word shifts these for whatever comes after it.
 */
import type { SampleCategory, SampleProduct } from '../menu';
import type { SampleResale, SampleSupplier } from '../stock';

/** What each aisle of the shop has. */
const AISLES = {
  Despensa: 'Arroz Aceite Azúcar Sal Vinagre Fideos Sémola Lentejas Porotos Garbanzos',
  Desayuno: 'Té Cacao Miel Mermelada Granola Avena Manjar Galletas Mate Cereal',
  Líquidos: 'Jugo Néctar Gaseosa Limonada Tónica Kombucha Horchata Mote Granadina Soda',
  Lácteos: 'Leche Yogur Mantequilla Crema Ricota Quesillo Kéfir Margarina Flan Cuajada',
  Congelados: 'Helado Arvejas Choclo Espinaca Frambuesas Arándanos Pizza Nuggets Masa Hielo',
  Picoteo: 'Maní Almendras Nueces Pasas Chocolate Caramelos Alfajor Ramitas Suflés Aceitunas',
  Aliños: 'Orégano Comino Merquén Pimienta Canela Curry Mostaza Kétchup Pesto Chimichurri',
  Limpieza: 'Detergente Cloro Lavaloza Esponja Suavizante Limpiavidrios Cera Escoba Trapero Balde',
  Aseo: 'Jabón Champú Desodorante Talco Colonia Algodón Pañuelos Peineta Bálsamo Bloqueador',
  Hogar: 'Vela Ampolleta Pilas Fósforos Servilletas Mantel Vaso Jarro Canasto Florero',
  Librería: 'Cuaderno Lápiz Carpeta Goma Regla Tijeras Pegamento Témpera Plumón Agenda',
  Mascotas: 'Alimento Snack Arena Correa Plato Cama Juguete Cepillo Collar Rascador',
};
const BRANDS = ['Aromo', 'Canelo', 'Lenga', 'Maitén', 'Quillay'];
const FORMS = ['individual', 'familiar', 'premium', 'especial', 'de campo'];
const COLORS = ['#0D9488', '#7C3AED', '#CA8A04', '#2563EB'];

export const SHOP_GOODS = Object.values(AISLES).flatMap((goods) => goods.split(' '));

const range = (count: number) => Array.from({ length: count }, (_, index) => index);

/** A code of thirteen digits as scanners accept it, with its check digit. */
function barcode(number: number): string {
  // Three fixed digits and nine padded ones make twelve, which leaves the last place to the check
  // digit.
  const digits = `780${String(number).padStart(9, '0')}`;
  // From the left the digits weigh 1 and 3 in turn. For number 1 the sum is 7 + 8 × 3 + 1 × 3 =
  // 34.
  const sum = [...digits].reduce((total, digit, at) => total + Number(digit) * (at % 2 ? 3 : 1), 0);
  // A sum of 34 gives 6, hence 7800000000016. The outer remainder turns 10 into 0 where the sum
  // already ends in 0.
  return `${digits}${(10 - (sum % 10)) % 10}`;
}

/** The `number`th product of the shop, of which every tenth also comes in packs of six. */
function product(number: number): SampleProduct {
  // 25 products in a row share a good, the brand changes after every five and the form each time.
  // Number 32 thus becomes "Aceite Canelo premium".
  const perGood = BRANDS.length * FORMS.length;
  const good = SHOP_GOODS[Math.floor(number / perGood)];
  const brand = BRANDS[Math.floor(number / FORMS.length) % BRANDS.length];
  // Runs in tens from 790 to 8,780. Number 32 costs 790 + 11,840 % 8,000 = 4,630.
  const price = 790 + ((number * 370) % 8_000);
  // Two numbers are set aside for each product, 64 and 65 for number 32, so the code of a pack
  // can't meet that of another product.
  const codes = [barcode(number * 2), barcode(number * 2 + 1)];
  return {
    name: `${good} ${brand} ${FORMS[number % FORMS.length]}`,
    price,
    barcode: codes[0],
    ...(number % 10 === 9 && {
      variants: [
        { name: 'Unidad', price, barcode: codes[0] },
        { name: 'Pack de 6', price: price * 5, barcode: codes[1] },
      ],
    }),
  };
}

const PRODUCTS = range(SHOP_GOODS.length * BRANDS.length * FORMS.length).map(product);

/** 3,000 products: each aisle is a category, and so is each kind of goods in it. */
export const SHOP_MENU: SampleCategory[] = Object.entries(AISLES).flatMap(
  ([aisle, goods], index): SampleCategory[] => {
    const shared = { color: COLORS[index % COLORS.length] ?? '', station: null };
    // The space after the good in the filter keeps "Té" from also taking the products of
    // "Témpera".
    return [
      { name: aisle, ...shared, products: [] },
      ...goods.split(' ').map((good) => ({
        name: good,
        ...shared,
        parent: aisle,
        products: PRODUCTS.filter(({ name }) => name.startsWith(`${good} `)),
      })),
    ];
  },
);

/**
 * Lies between the two kinds of stock below: short products have 0 to 5, the others 40 to 99.
 */
const LOW = '12';

/** Of 240 products there is too little. */
export const SHOP_STOCK: SampleResale[] = PRODUCTS.map(({ name, price }, index) => ({
  product: name,
  stock: [String([7, 19].includes(index % 25) ? index % 6 : 40 + (index % 60)), '48'],
  low: LOW,
  cost: Math.round(price * 0.6),
}));

const TRADES = [
  'Distribuidora',
  'Comercial',
  'Importadora',
  'Mayorista',
  'Abastecedora',
  'Bodegas',
  'Central',
  'Proveedora',
  'Almacenes',
  'Sociedad',
];
/**
 * 25 towns by ten trades, with twelve products each, share out the 3,000 products exactly once.
 * With fewer towns some products would have no supplier.
 */
const TOWNS =
  'Rengo Curicó Talca Linares Chillán Lota Angol Temuco Villarrica Valdivia Osorno Castro Coyhaique Ovalle Vicuña Illapel Quillota Limache Olmué Melipilla Talagante Buin Paine Colina Pirque'.split(
    ' ',
  );

/** 250, each with twelve of the products. */
export const SHOP_SUPPLIERS: SampleSupplier[] = TOWNS.flatMap((town, row) =>
  TRADES.map((trade, column) => {
    // Row 1 and column 2 give 12: "Importadora Curicó", which sells the products 144 to 155.
    const number = row * TRADES.length + column;
    return {
      name: `${trade} ${town}`,
      contact: 'Ventas',
      email: `ventas${number + 1}@proveedores.test`,
      taxId: `76.${String(200 + number)}.400-${number % 10}`,
      terms: number % 3 ? '30 días' : 'Contado',
      leadDays: 1 + (number % 5),
      sells: PRODUCTS.slice(number * 12, (number + 1) * 12).flatMap(
        ({ name, price, variants = [{ name: '' }] }): SampleSupplier['sells'] =>
          variants.map((variant) => [
            `${name} ${variant.name}`.trim(),
            'caja',
            '24',
            Math.round(price * 14),
          ]),
      ),
    };
  }),
);
