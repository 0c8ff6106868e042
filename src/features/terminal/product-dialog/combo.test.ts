/*
 * Checks how the choices for a combo are started, changed, priced by size, summed up and restored,
 * all on one sample combo. Most tests start from the default members, apply taps written as a line
 * of words, and fill in the variants last. They then compare the summary, which is for reading,
 * with the parts and the selections that are sent.
 */
import type { BundleItem, BundleItemGroup, ProductVariant } from '@/domain/catalog/products/types';
import {
  type ComboChoices,
  comboParts,
  comboSelections,
  comboSummary,
  isComboGroupUnmet,
  lacksStock,
  NO_CHOICES,
  type SoldOut,
  seedBundleSelection,
  toCombo,
  toggleGroupMember,
  withDefaultMembers,
  withDefaultVariants,
} from './combo';

/**
 * The id, the product and the name are the same word, so expected ids can be read as names. The
 * default is a part that has to come with the combo.
 */
const item = (name: string, fields: Partial<BundleItem> = {}): BundleItem => ({
  id: name,
  childProductId: name,
  childProductName: name,
  childProductType: 'SIMPLE',
  childVariantId: null,
  quantity: 1,
  optional: false,
  groupId: null,
  sortOrder: 0,
  ...fields,
});

const group = (id: string, minSelect: number, maxSelect: number): BundleItemGroup => ({
  id,
  name: id,
  minSelect,
  maxSelect,
  sortOrder: 0,
});

/**
 * Torta is listed first but sorts last, so Helado leads its group. Regalo asks for three members
 * and has one: the minimum drops to min(3, 1) = 1, so Vino alone is enough.
 */
const combo = toCombo(
  [
    item('Torta', { groupId: 'Postre', sortOrder: 9 }),
    item('Pan'),
    item('Papas', { optional: true }),
    item('Jugo', { childProductType: 'VARIANTED' }),
    item('Pollo', { groupId: 'Plato' }),
    item('Pescado', { groupId: 'Plato' }),
    item('Arroz', { groupId: 'Lados' }),
    item('Puré', { groupId: 'Lados' }),
    item('Ensalada', { groupId: 'Lados' }),
    item('Helado', { groupId: 'Postre' }),
    item('Vino', { groupId: 'Regalo', childProductType: 'VARIANTED' }),
  ],
  [group('Plato', 1, 1), group('Lados', 2, 2), group('Postre', 0, 1), group('Regalo', 3, 4)],
);

const variants = [
  { id: 'chico', name: 'Chico' },
  { id: 'grande', name: 'Grande' },
] as ProductVariant[];
/**
 * An empty list says that there are no variants to choose from. Undefined would mean that they
 * aren't known yet.
 */
const variantsOf = ({ childProductType }: BundleItem) =>
  childProductType === 'VARIANTED' ? variants : [];

/** Taps on members, and on optional parts as "-Papas". */
function tap(choices: ComboChoices, name: string): ComboChoices {
  // This replaces all that was excluded, which is enough while Papas is the one optional part.
  if (name.startsWith('-')) return { ...choices, excluded: { [name.slice(1)]: true } };
  const owner = combo.groups.find(({ members }) => members.some(({ id }) => id === name));
  if (!owner) throw new Error(`${name} is in no group.`);
  return toggleGroupMember(choices, owner, name);
}

/**
 * Starts with Pollo, Arroz and Puré, Helado, and Vino, as nothing is sold out. Splitting an empty
 * text gives one empty word, on which tap would throw, so it is filtered out.
 */
const order = (taps: string) =>
  taps
    .split(' ')
    .filter(Boolean)
    .reduce(
      tap,
      withDefaultMembers(NO_CHOICES, combo, () => null),
    );

// Pollo can't be tapped off, as its group needs exactly one, and Pescado takes its place. Ensalada
// is refused because Lados is full at two. Helado can go, since Postre has no minimum. Arroz
// tapped twice leaves and comes back at the end, hence "Puré, Arroz".
test.each([
  ['', 'Plato: Pollo, Lados: Arroz, Puré, Postre: Helado, Regalo: Vino', ''],
  ['Pollo', 'Plato: Pollo, Lados: Arroz, Puré, Postre: Helado, Regalo: Vino', ''],
  ['Pescado Torta', 'Plato: Pescado, Lados: Arroz, Puré, Postre: Torta, Regalo: Vino', ''],
  ['Ensalada Helado', 'Plato: Pollo, Lados: Arroz, Puré, Regalo: Vino', ''],
  ['Arroz -Papas', 'Plato: Pollo, Lados: Puré, Postre: Helado, Regalo: Vino', 'Lados'],
  ['Arroz Arroz', 'Plato: Pollo, Lados: Puré, Arroz, Postre: Helado, Regalo: Vino', ''],
])('after "%s" a combo is "%s" and lacks "%s"', (taps, summary, missing) => {
  const choices = order(taps);
  const leftOut = taps.includes('-Papas') ? 'sin Papas, ' : '';
  expect(comboSummary(combo, choices)).toBe(leftOut + summary);
  const unmet = combo.groups.filter((one) => isComboGroupUnmet(one, choices));
  expect(unmet.map(({ name }) => name).join()).toBe(missing);
});

// What is free goes before what is marked, and that before what is short. With Arroz short, Lados
// takes Puré and Ensalada. With both dishes short, Plato still starts with Pollo, but the combo
// can't be sold. Postre has no minimum, so it just stays empty when both desserts are short.
test.each<[soldOut: Record<string, SoldOut>, summary: string, canBeSold: boolean]>([
  [{ Pollo: 'short' }, 'Plato: Pescado, Lados: Arroz, Puré, Postre: Helado', true],
  [
    { Pollo: 'marked', Arroz: 'short' },
    'Plato: Pescado, Lados: Puré, Ensalada, Postre: Helado',
    true,
  ],
  [{ Pollo: 'marked', Pescado: 'short' }, 'Plato: Pollo, Lados: Arroz, Puré, Postre: Helado', true],
  [{ Pollo: 'short', Pescado: 'short' }, 'Plato: Pollo, Lados: Arroz, Puré, Postre: Helado', false],
  [{ Helado: 'short', Torta: 'short', Papas: 'short' }, 'Plato: Pollo, Lados: Arroz, Puré', true],
  [{ Pan: 'short' }, 'Plato: Pollo, Lados: Arroz, Puré, Postre: Helado', false],
  [{ Pan: 'marked' }, 'Plato: Pollo, Lados: Arroz, Puré, Postre: Helado', true],
])('with %j sold out a combo starts as "%s"', (soldOut, summary, canBeSold) => {
  const soldOutBy = ({ id }: BundleItem) => soldOut[id] ?? null;
  const choices = withDefaultMembers(NO_CHOICES, combo, soldOutBy);
  expect(comboSummary(combo, choices)).toBe(`${summary}, Regalo: Vino`);
  expect(lacksStock(combo, (one) => soldOutBy(one) === 'short')).toBe(!canBeSold);
  // Somebody has chosen.
  const asked = order('Pollo');
  // Each group already has an entry here, and entries win over the defaults, even where Pollo is
  // sold out.
  expect(withDefaultMembers(asked, combo, soldOutBy)).toEqual(asked);
});

it('orders parts that can be left out, chosen members, and variants', () => {
  // Jugo has an id but no name, like a restored choice, and gets "Grande" from the list. Vino has
  // no choice and gets the first variant, Chico.
  const choices = withDefaultVariants(
    { ...order('Helado'), variants: { Jugo: { id: 'grande', name: '' } } },
    combo,
    variantsOf,
  );
  // Pan is not mentioned, as it comes anyway and has no variant to tell.
  expect(comboSummary(combo, choices)).toBe(
    'Jugo: Grande, Plato: Pollo, Lados: Arroz, Puré, Regalo: Vino (Chico)',
  );
  const made = comboParts(combo, choices).map(
    ({ productNameSnapshot: name, variantNameSnapshot: size }) => (size ? `${name} ${size}` : name),
  );
  expect(made.join()).toBe('Pan,Papas,Jugo Grande,Pollo,Arroz,Puré,Vino Chico');
  const sent = comboSelections(combo, choices);
  // Pan isn't sent, since it is neither optional nor has a variant. Papas is sent because it is
  // optional: leaving it unnamed would mean that it was left out.
  expect(sent).toEqual([
    { bundleItemId: 'Papas' },
    { bundleItemId: 'Jugo', selectedVariantId: 'grande' },
    { bundleItemId: 'Pollo' },
    { bundleItemId: 'Arroz' },
    { bundleItemId: 'Puré' },
    { bundleItemId: 'Vino', selectedVariantId: 'chico' },
  ]);
});

test.each(['', 'Helado -Papas', 'Pescado Arroz Arroz'])(
  'after "%s" a combo opens as it was ordered',
  (taps) => {
    const ordered = withDefaultVariants(order(taps), combo, variantsOf);
    // Selections carry ids without names, so the variants are filled in again before the summaries
    // are compared. Their order is kept, which brings back "Puré, Arroz" in the last case.
    const restored = seedBundleSelection(combo, comboSelections(combo, ordered));
    const shown = withDefaultVariants(restored ?? NO_CHOICES, combo, variantsOf);
    expect(comboSelections(combo, shown)).toEqual(comboSelections(combo, ordered));
    expect(comboSummary(combo, shown)).toBe(comboSummary(combo, ordered));
  },
);

// The first size is the usual one, and a sold out one gives way only to a size that costs no more.
// At 2500, Grande for 2500 will do, but at 9000 it is passed over for Mediano at 2000. If all
// others are dearer or sold out, Chico stays. A price of 0 counts as cheaper than nothing, yet
// equals another 0, so the last row moves on to Grande.
test.each<[prices: (string | null)[], soldOut: string, size: string]>([
  [['2500.00', '2500', '2000.00'], '', 'Chico'],
  [['2500.00', '2500', '2000.00'], 'Chico', 'Grande'],
  [['2500.00', '9000.00', '2000.00'], 'Chico', 'Mediano'],
  [['2500.00', '9000.00', '2000.00'], 'Chico Mediano', 'Chico'],
  [['900.00', '1000.00', '5400.00'], 'Chico', 'Chico'],
  [['2500.00', '0', null], 'Chico', 'Chico'],
  [['0', '0', '0'], 'Chico', 'Grande'],
])('of sizes at %j, with "%s" sold out, a combo starts with %s', (prices, soldOut, size) => {
  const sizes = ['Chico', 'Grande', 'Mediano'].map((name, index) => ({
    id: name,
    name,
    price: prices[index],
  })) as ProductVariant[];
  // The sizes are given to each component, but Jugo alone is read. Sold out names are found as
  // part of the text, which works because no size contains the name of another.
  const juiceOf = (choices: ComboChoices) =>
    withDefaultVariants(
      choices,
      combo,
      () => sizes,
      (_item, id) => soldOut.includes(id),
    ).variants.Jugo?.name;
  expect(juiceOf(NO_CHOICES)).toBe(size);
  // Somebody has chosen.
  for (const id of ['Chico', 'Grande']) {
    // Stock and price are not looked at for a chosen size, so a sold out Chico stays.
    expect(juiceOf({ ...NO_CHOICES, variants: { Jugo: { id, name: '' } } })).toBe(id);
  }
});

it('does not open what the combo has no more', () => {
  // One unknown component turns the whole answer into null, so the line doesn't open with a part
  // silently missing.
  expect(seedBundleSelection(combo, [{ bundleItemId: 'Sopa' }])).toBeNull();
});
