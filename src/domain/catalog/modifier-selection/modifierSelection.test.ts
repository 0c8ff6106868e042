/*
 * Tests how a product's modifier groups are resolved for a sale and how choices in them behave.
 * One pizza bundle feeds nearly everything: it is resolved for several variants and dining modes,
 * then once without either, and those groups serve the simulated button presses and, with small
 * changes, the checks of opening, hints, pools and the preview. Selections pass from press to
 * press as new objects, so a refused press is recognised by getting the same object back.
 */
import type { DiningMode } from '@/domain/orders/labels/diningModeLabels';
import type { ModifierBundle } from '../modifiers/types';
import { defaultOpen, firstOpenModifierGroup, groupUnits, isGroupUnmet } from './groupRules';
import { groupHint, poolInfoForGroup, uniformDelta } from './groupTexts';
import {
  getChosenPriceDeltas,
  hasMissingRequiredGroup,
  toggleOptionSelection,
} from './previewSelection';
import { resolveEffectiveGroups } from './resolveEffectiveGroups';
import { applyStep, applyToggle, applyToggleIngredient } from './selection';
import type { EffectiveModifierGroup, ModifierSelection } from './types';

type Rules = Partial<ModifierBundle['groups'][number]>;

/**
 * An option's id is its name, which lets the tests press buttons and read selections by name.
 * Names must therefore stay unique across the pizza's groups, since a press finds its group by the
 * option alone.
 */
const optionsOf = (modifierGroupId: string, names: readonly string[]) =>
  names.map((name, sortOrder) => ({
    id: name,
    modifierGroupId,
    name,
    description: null,
    label: null,
    priceDelta: '500',
    sortOrder,
    isDefault: false,
  }));

/**
 * By default a group is optional and takes one option: with maxSelect 1 it is a single choice even
 * though allowMultiple is true. The given rules are spread last and replace these defaults. Mode
 * and variant rules point at the pmgId built here, so its wording must match theirs.
 */
const assigned = (name: string, options: readonly string[], rules: Rules) => ({
  pmgId: `${name} en la pizza`,
  modifierGroupId: name,
  name,
  minSelect: 0,
  maxSelect: 1,
  required: false,
  freeIncludedQuantity: 0,
  allowMultiple: true,
  ingredientMode: false,
  displayMode: 'AUTO' as const,
  creditPoolId: null,
  options: optionsOf(name, options),
  ...rules,
});

/**
 * Null leaves a number as it was. Rules spread this first and then name the numbers they do
 * change.
 */
const inherited = { minSelect: null, maxSelect: null, freeIncludedQuantity: null };

/** A pizza with three free choices, which toppings, sauces and the crust share. */
const pizza: ModifierBundle = {
  groups: [
    assigned('Masa', ['Delgada', 'Gruesa'], { required: true }),
    assigned('Agregados', ['Queso', 'Aceituna'], { maxSelect: 4, creditPoolId: 'a elección' }),
    assigned('Salsas', ['Pebre', 'Ajo'], { maxSelect: 3, creditPoolId: 'a elección' }),
    assigned('Borde', ['Relleno'], { creditPoolId: 'a elección' }),
    assigned('Bebidas', ['Cola', 'Agua'], { minSelect: 2, maxSelect: 3, freeIncludedQuantity: 1 }),
    assigned('Hierbas', ['Albahaca', 'Rúcula', 'Romero'], { maxSelect: 2, allowMultiple: false }),
    assigned('Sin', ['Tomate', 'Orégano'], { ingredientMode: true }),
  ],
  overrideGroups: [
    {
      modifierGroupId: 'Masa familiar',
      name: 'Masa familiar',
      options: optionsOf('x', ['Piedra']),
    },
  ],
  modeRules: [
    {
      ...inherited,
      id: '1',
      productModifierGroupId: 'Bebidas en la pizza',
      diningMode: 'DELIVERY',
      minSelect: 1,
      maxSelect: 2,
      freeIncludedQuantity: 0,
    },
  ],
  variantRules: [
    {
      ...inherited,
      id: '2',
      productModifierGroupId: 'Bebidas en la pizza',
      productVariantId: 'familiar',
      maxSelect: 6,
      modifierGroupIdOverride: null,
    },
    {
      ...inherited,
      id: '3',
      productModifierGroupId: 'Masa en la pizza',
      productVariantId: 'familiar',
      modifierGroupIdOverride: 'Masa familiar',
    },
    {
      ...inherited,
      id: '4',
      productModifierGroupId: 'Masa en la pizza',
      productVariantId: 'individual',
      modifierGroupIdOverride: 'borrado',
    },
  ],
  pools: [{ id: 'a elección', name: 'A elección', credits: 3 }],
  poolVariantRules: [
    { id: '5', creditPoolId: 'a elección', productVariantId: 'familiar', credits: 5 },
  ],
};

// Rules merge number by number. For "familiar" with DELIVERY the variant sets only maxSelect, so 6
// beats the mode's 2, while minSelect 1 and freeIncludedQuantity 0 still come from the mode.
// DINE_IN has no rule and keeps the assignment's numbers. The last column is the shared pool's
// credits, 3 or the variant's 5.
test.each<[variant: string | null, mode: DiningMode | null, drinks: object, free: number]>([
  [null, null, { minSelect: 2, maxSelect: 3, freeIncludedQuantity: 1 }, 3],
  [null, 'DINE_IN', { minSelect: 2, maxSelect: 3, freeIncludedQuantity: 1 }, 3],
  [null, 'DELIVERY', { minSelect: 1, maxSelect: 2, freeIncludedQuantity: 0 }, 3],
  ['familiar', null, { minSelect: 2, maxSelect: 6, freeIncludedQuantity: 1 }, 5],
  ['familiar', 'DELIVERY', { minSelect: 1, maxSelect: 6, freeIncludedQuantity: 0 }, 5],
])('a pizza "%s" for "%s" has its own rules', (variant, mode, drinks, free) => {
  const groups = resolveEffectiveGroups(pizza, variant, mode);
  expect(groups.find(({ name }) => name === 'Bebidas')).toMatchObject(drinks);
  expect(groups.find(({ name }) => name === 'Salsas')?.creditPoolCredits).toBe(free);
});

// The replacement brings its own id, name and options, while pmgId and required stay those of the
// original assignment.
it('offers the options that a variant puts in place of others', () => {
  const doughFor = (variant: string) => resolveEffectiveGroups(pizza, variant, null)[0];
  expect(doughFor('familiar')).toMatchObject({
    pmgId: 'Masa en la pizza',
    groupId: 'Masa familiar',
    name: 'Masa familiar',
    required: true,
    options: [{ name: 'Piedra', isActive: true }],
  });
  // This variant points at "borrado", an id that no group in the bundle has: the name falls back
  // to the assignment's, and nothing is left to choose.
  expect(doughFor('individual')).toMatchObject({ name: 'Masa', options: [] });
  expect(resolveEffectiveGroups(undefined, null, null)).toEqual([]);
});

/**
 * Resolved without variant or mode, so the pool has 3 credits and drinks take 2 to 3. The tests
 * below share these groups and change copies only.
 */
const groups = resolveEffectiveGroups(pizza, null, null);
const groupNamed = (name: string, changes: Partial<EffectiveModifierGroup> = {}) => ({
  ...(groups.find((group) => group.name === name) as EffectiveModifierGroup),
  ...changes,
});

/** As the terminal does it: "Queso" is a tap on the option, "+Queso" and "-Queso" its buttons. */
function press(selection: ModifierSelection, button: string): ModifierSelection {
  const optionId = button.replace(/^[+-]/, '');
  const group = groups.find(({ options }) => options.some(({ id }) => id === optionId));
  if (!group) throw new Error(`Nobody offers ${optionId}.`);
  // A name that lost a sign was a plus or minus button. Steps need all the groups, because plus
  // has to count what the others have drawn from the same pool.
  if (button !== optionId) {
    return applyStep(selection, group, optionId, button.startsWith('+') ? 1 : -1, groups);
  }
  return group.ingredientMode
    ? applyToggleIngredient(selection, group.groupId, optionId)
    : applyToggle(selection, group, optionId);
}

type CounterOrder = {
  order: string;
  buttons: string;
  /**
   * Listed in the order of the pizza's groups, and within a group in the order of choosing; a
   * quantity above one is written as "2×Queso".
   */
  chosen: string;
  /** Presses that change nothing. */
  refused?: string;
  /** What the cashier still has to ask. */
  missing?: string;
};

// The pool holds 3 credits. After two Queso and one Pebre, "+Queso" is refused although toppings
// allow 4, and so is "+Ajo"; a tap on "Relleno" still goes through, since taps do not look at the
// pool. Drinks are optional, yet a single Cola leaves them unmet because they need two once begun,
// and a tap on Cola at quantity 2 removes both. Herbs stop at two, so Romero gets in only after
// Rúcula is taken out.
test.each<CounterOrder>([
  { order: 'nothing yet', buttons: '', chosen: '', missing: 'Masa' },
  { order: 'a thin one', buttons: 'Delgada', chosen: 'Delgada' },
  { order: 'a thin one, no, a thick one', buttons: 'Delgada Gruesa', chosen: 'Gruesa' },
  { order: 'thin, pressed twice', buttons: 'Delgada Delgada', chosen: 'Delgada' },
  { order: 'a filled crust, or rather not', buttons: 'Delgada Relleno Relleno', chosen: 'Delgada' },
  {
    order: 'cheese twice, an olive, and less cheese',
    buttons: 'Delgada +Queso +Aceituna +Queso -Queso',
    chosen: 'Delgada Queso Aceituna',
  },
  {
    order: 'no olive after all',
    buttons: 'Delgada +Aceituna +Queso -Aceituna -Aceituna',
    chosen: 'Delgada Queso',
    refused: '-Aceituna',
  },
  {
    order: 'more than the three free ones',
    buttons: 'Delgada +Queso +Queso +Pebre +Queso +Ajo',
    chosen: 'Delgada 2×Queso Pebre',
    refused: '+Queso +Ajo',
  },
  {
    order: 'three free ones and a crust, which is charged',
    buttons: 'Delgada +Queso +Queso +Pebre Relleno',
    chosen: 'Delgada 2×Queso Pebre Relleno',
  },
  {
    order: 'one drink, where two are the least',
    buttons: 'Delgada +Cola',
    chosen: 'Delgada Cola',
    missing: 'Bebidas',
  },
  {
    order: 'more drinks than allowed',
    buttons: 'Delgada +Cola +Cola +Cola +Cola Agua',
    chosen: 'Delgada 3×Cola',
    refused: '+Cola Agua',
  },
  { order: 'drinks, and then none', buttons: 'Delgada +Cola +Cola Cola', chosen: 'Delgada' },
  {
    order: 'two herbs, neither of them twice, and another one instead',
    buttons: 'Delgada Albahaca Rúcula Romero Rúcula Romero',
    chosen: 'Delgada Albahaca Romero',
    refused: 'Romero',
  },
  {
    order: 'without anything red or green',
    buttons: 'Delgada Tomate Orégano',
    chosen: 'Delgada Tomate Orégano',
  },
  { order: 'with tomato again', buttons: 'Delgada Tomate Tomate', chosen: 'Delgada' },
])('$order', ({ buttons, chosen, refused = '', missing }) => {
  let selection: ModifierSelection = {};
  const withoutEffect: string[] = [];
  for (const button of buttons.split(' ').filter(Boolean)) {
    const next = press(selection, button);
    // Compares identity, not content. A second tap on "Delgada" leaves the same choice but answers
    // a new object, so it does not count as refused; a minus on an olive that is no longer there
    // does.
    if (next === selection) withoutEffect.push(button);
    selection = next;
  }
  const choices = groups.flatMap(({ groupId }) => selection[groupId] ?? []);
  const texts = choices.map(({ optionId, qty }) => (qty > 1 ? `${qty}×${optionId}` : optionId));
  expect(texts.join(' ')).toBe(chosen);
  expect(withoutEffect.join(' ')).toBe(refused);
  // Finds the first unmet group in the pizza's order; a case without "missing" expects that there
  // is none.
  const unmet = groups.find((group) => isGroupUnmet(group, groupUnits(selection[group.groupId])));
  expect(unmet?.name).toBe(missing);
});

// Three Queso would use up the pool's 3 credits and block Ajo. The limit is read from the group
// being stepped, so null credits there lift it, even though Agregados in the same pool still
// carries 3.
it('lets a pool without credits limit nothing', () => {
  const sauces = groupNamed('Salsas', { creditPoolCredits: null });
  const full = { Agregados: [{ optionId: 'Queso', qty: 3 }] };
  expect(applyStep(full, sauces, 'Ajo', 1, groups)).toMatchObject({ Salsas: [{ qty: 1 }] });
});

/**
 * Six options, one more than a group may have to open by itself when nobody has to use it.
 */
const many = optionsOf('', ['1', '2', '3', '4', '5', '6']).map((one) => ({
  ...one,
  isActive: true,
}));
const always = groupNamed('Masa', { displayMode: 'ALWAYS_VISIBLE', groupId: 'always' });
const hidden = { displayMode: 'HIDDEN_UNTIL_EXPAND', groupId: 'hidden' } as const;
const long = groupNamed('Agregados', { options: many, groupId: 'long' });
const short = groupNamed('Agregados', { groupId: 'short' });

// In the first case the hidden group wins although a short one stands before it, because it is
// required. The always visible one is required too, but is passed over as it cannot be collapsed.
// In the last case the hidden group is optional and the long one has six options, so neither
// opens.
test.each([
  ['the first that must be used', [always, short, groupNamed('Masa', hidden)], 'hidden'],
  ['else the first short one', [long, short], 'short'],
  ['none that is hidden or long', [groupNamed('Agregados', hidden), long, always], null],
])('opens %s', (_rule, offered, opened) => {
  expect(firstOpenModifierGroup(offered)).toBe(opened);
});

// Here the hidden group stays closed although it is required: defaultOpen looks at the display
// mode first, unlike firstOpenModifierGroup.
it('tells which groups start open by themselves', () => {
  expect([always, short, long, groupNamed('Masa', hidden)].map(defaultOpen)).toEqual([
    true,
    true,
    false,
    false,
  ]);
});

/**
 * Takes as many of the six options as there are prices, so no prices means a group without
 * options.
 */
const priced = (...deltas: (string | number)[]) =>
  many.slice(0, deltas.length).map((one, index) => ({ ...one, priceDelta: deltas[index] ?? 0 }));

it('describes a group in few words', () => {
  // Drinks ask for at least two, but a group with quantities names only its maximum.
  expect(groupHint(groupNamed('Bebidas'))).toBe('Elige hasta 3 · 1 incluida(s)');
  expect(groupHint(groupNamed('Borde'))).toBeUndefined();

  // Prices are compared as decimals, so 500 and "500.00" are the same, and the answer is the first
  // option's value as it was written. A shared price of zero gives null.
  const delta = (...deltas: (string | number)[]) =>
    uniformDelta(groupNamed('Agregados', { options: priced(...deltas) }));
  expect([delta(500, '500.00'), delta('0.00', 0), delta(500, 600), delta()]).toEqual([
    500,
    null,
    null,
    null,
  ]);
  // Both doughs cost 500 more, but a single choice has no shared price to show.
  expect(uniformDelta(groupNamed('Masa'))).toBeNull();
});

// With 5 used of 3 the remainder stops at 0. Masa draws on no pool, so it gets no hint and is
// never full.
test.each([
  ['Salsas', 2, { creditHint: '1/3 créditos', creditFull: false }],
  ['Salsas', 5, { creditHint: '0/3 créditos', creditFull: true }],
  ['Masa', 5, { creditFull: false }],
])('%s with %d credits used: %o', (name, used, info) => {
  const pool = 'a elección';
  expect(poolInfoForGroup(groupNamed(name), { [pool]: 3 }, { [pool]: used })).toEqual(info);
});

// A second tap on "Relleno" keeps it here, whereas applyToggle would take it back from an optional
// group. With maxSelect lowered to 2, a third topping changes nothing.
it('previews with simpler rules than the terminal', () => {
  const [dough, toppings] = [groupNamed('Masa'), groupNamed('Agregados', { maxSelect: 2 })];
  expect(toggleOptionSelection(['Relleno'], groupNamed('Borde'), 'Relleno')).toEqual(['Relleno']);
  expect(toggleOptionSelection(['Queso'], toppings, 'Aceituna')).toEqual(['Queso', 'Aceituna']);
  expect(toggleOptionSelection(['Queso', 'Aceituna'], toppings, 'Queso')).toEqual(['Aceituna']);
  expect(toggleOptionSelection(['Queso', 'Aceituna'], toppings, 'Ajo')).toHaveLength(2);

  expect(hasMissingRequiredGroup([dough, toppings], { Agregados: ['Queso'] })).toBe(true);
  expect(hasMissingRequiredGroup([dough, toppings], { Masa: ['Delgada'] })).toBe(false);
  // An id that the group does not offer is left out of the prices, so three chosen ids give two.
  const chosen = { Agregados: ['Queso', 'desconocido'], Masa: ['Delgada'] };
  expect(getChosenPriceDeltas([dough, toppings], chosen)).toEqual([
    { priceDelta: '500' },
    { priceDelta: '500' },
  ]);
});
