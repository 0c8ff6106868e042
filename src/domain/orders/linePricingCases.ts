/** A group of options, as the catalogue describes it. */
type PricingGroup = {
  /**
   * Options name their group by this id, which also keys the free units when a line is priced.
   */
  groupId: string;
  /**
   * Shared by all options of the group, not granted to each. With 1 for two toppings, the nut at
   * 600 was picked first and is free, so 3000 + 900 makes 3900.
   */
  freeIncludedQuantity: number;
  /**
   * Once set, free units come from this key of `pools` and `freeIncludedQuantity` no longer
   * counts. Groups with the same pool drain it together: of 2 credits the mango takes one and the
   * first chia the other, so one chia is charged at 500.
   */
  creditPoolId?: string;
  /** Its options are ingredients to leave out. */
  ingredientMode?: boolean;
};

type PricingOption = {
  groupId: string;
  optionId: string;
  optionName: string;
  /**
   * For one unit. An ingredient that is left out keeps its catalogue price here, such as 999, so
   * whoever builds the line has to put 0 in its place: the price rule knows nothing of
   * `ingredientMode`.
   */
  priceDelta: string;
  /**
   * Counted before free units come off: 3 with 2 included charge one, so 4000 + 500 makes 4500.
   */
  units: number;
};

type LinePricingCase = {
  name: string;
  basePrice: string;
  groups: readonly PricingGroup[];
  /** Credits by pool. */
  pools?: Readonly<Record<string, number>>;
  /** In the order of choosing. */
  options: readonly PricingOption[];
  /**
   * For one unit of the line, without trailing zeros, because it is compared as text.
   */
  expectedLineTotal: string;
  taxRatePct: string;
  /** The tax contained in the total, to the cent. */
  expectedTaxInclusive: string;
};

/**
 * In percent, and contained in the price: 5000 × 19 / 119 gives 798.32.
 */
export const GOLDEN_TAX_RATE_PCT = '19';

/** What the server charges for these lines. Whatever prices a line has to agree with it to the peso. */
export const GOLDEN_LINE_PRICING_CASES: readonly LinePricingCase[] = [
  {
    name: 'Sin modificadores',
    basePrice: '5000',
    groups: [],
    options: [],
    expectedLineTotal: '5000',
    taxRatePct: GOLDEN_TAX_RATE_PCT,
    expectedTaxInclusive: '798.32',
  },
  {
    name: 'Un modificador pagado en un grupo sin unidades incluidas',
    basePrice: '5000',
    groups: [{ groupId: 'extras', freeIncludedQuantity: 0 }],
    options: [
      { groupId: 'extras', optionId: 'palta', optionName: 'Palta', priceDelta: '800', units: 1 },
    ],
    expectedLineTotal: '5800',
    taxRatePct: GOLDEN_TAX_RATE_PCT,
    expectedTaxInclusive: '926.05',
  },
  {
    name: 'Dos de tres unidades incluidas',
    basePrice: '4000',
    groups: [{ groupId: 'salsas', freeIncludedQuantity: 2 }],
    options: [
      { groupId: 'salsas', optionId: 'pebre', optionName: 'Pebre', priceDelta: '500', units: 3 },
    ],
    expectedLineTotal: '4500',
    taxRatePct: GOLDEN_TAX_RATE_PCT,
    expectedTaxInclusive: '718.49',
  },
  {
    name: 'Una unidad incluida para dos opciones del grupo, en orden de selección',
    basePrice: '3000',
    groups: [{ groupId: 'toppings', freeIncludedQuantity: 1 }],
    options: [
      { groupId: 'toppings', optionId: 'nuez', optionName: 'Nuez', priceDelta: '600', units: 1 },
      { groupId: 'toppings', optionId: 'miel', optionName: 'Miel', priceDelta: '900', units: 1 },
    ],
    expectedLineTotal: '3900',
    taxRatePct: GOLDEN_TAX_RATE_PCT,
    expectedTaxInclusive: '622.69',
  },
  {
    name: 'Créditos compartidos entre dos grupos',
    basePrice: '4000',
    groups: [
      { groupId: 'frutas', freeIncludedQuantity: 0, creditPoolId: 'creditos' },
      { groupId: 'semillas', freeIncludedQuantity: 0, creditPoolId: 'creditos' },
    ],
    pools: { creditos: 2 },
    options: [
      { groupId: 'frutas', optionId: 'mango', optionName: 'Mango', priceDelta: '300', units: 1 },
      { groupId: 'semillas', optionId: 'chia', optionName: 'Chía', priceDelta: '500', units: 2 },
    ],
    expectedLineTotal: '4500',
    taxRatePct: GOLDEN_TAX_RATE_PCT,
    expectedTaxInclusive: '718.49',
  },
  {
    name: 'Ingrediente quitado, sin costo aunque el catálogo le ponga precio',
    basePrice: '5000',
    groups: [{ groupId: 'ingredientes', freeIncludedQuantity: 0, ingredientMode: true }],
    options: [
      {
        groupId: 'ingredientes',
        optionId: 'cebolla',
        optionName: 'Cebolla',
        priceDelta: '999',
        units: 1,
      },
    ],
    expectedLineTotal: '5000',
    taxRatePct: GOLDEN_TAX_RATE_PCT,
    expectedTaxInclusive: '798.32',
  },
];
