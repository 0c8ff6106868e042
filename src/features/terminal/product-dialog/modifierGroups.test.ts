/*
 * Checks the pure functions behind a group of options: which defaults they start with, what the
 * heading says, and what price stands beside each row. Groups and choices are written as short
 * texts that the test helpers turn into objects, so a case shows only the rules that differ from
 * the helper's own.
 */
import { groupOf, pick, selectionOf } from '#tests/modifierGroups';
import { groupUnits } from '@/domain/catalog/modifier-selection/groupRules';
import type { EffectiveModifierGroup } from '@/domain/catalog/modifier-selection/types';
import { withDefaultOptions } from './modifierDefaults';
import {
  chosenSummary,
  freeUnitsByOption,
  groupStatus,
  optionPriceText,
  ruleHints,
} from './modifierGroupTexts';

const toppings = ['Queso 500 *', 'Palta 500 *', 'Tocino 500 *'];
/**
 * Both rules are needed for a single choice: with allowMultiple false alone, the heading below
 * still says "Hasta 5".
 */
const single = { allowMultiple: false, maxSelect: 1 };
/**
 * Their prices differ, so the heading can't name one amount for each unit.
 */
const mixed = ['Queso 500', 'Palta 800'];

// Defaults are cut in the order of the list, so a maximum of 2 keeps Queso and Palta. A group with
// any choice already made is left alone, and so is one in ingredient mode.
test.each<[string, Partial<EffectiveModifierGroup>, before: string, after: string]>([
  ['takes all defaults', {}, '', 'Queso Palta Tocino'],
  ['takes no more than allowed', { maxSelect: 2 }, '', 'Queso Palta'],
  ['takes the first of a single choice', single, '', 'Queso'],
  ['keeps what was chosen', {}, 'Tocino', 'Tocino'],
  ['leaves nothing out by itself', { ingredientMode: true }, '', ''],
])('a group %s', (_case, rules, before, after) => {
  const group = groupOf('Agregados', toppings, rules);
  const selection = selectionOf({ Agregados: before });
  expect(withDefaultOptions(selection, [group])).toEqual(selectionOf({ Agregados: after }));
});

type Heading = {
  rules?: Partial<EffectiveModifierGroup>;
  options?: string[];
  chosen?: string;
  locked?: boolean;
  status: string;
  caption: string;
};

// The status counts units and the caption counts names: "2×Queso Tocino Palta" is 2 + 1 + 1 = 4
// chosen, but three names, of which two are written and the third becomes "+1".
test.each<Heading>([
  { status: 'Opcional', caption: 'Hasta 5 · +$500 c/u' },
  { locked: true, status: 'Elegí variante', caption: 'Hasta 5 · +$500 c/u' },
  { rules: { ...single, required: true }, status: 'Falta elegir', caption: '' },
  { rules: { ...single, minSelect: 2 }, status: 'Opcional', caption: 'Elegí 2' },
  { rules: { allowMultiple: false }, status: 'Opcional', caption: 'Hasta 5' },
  { rules: { allowMultiple: false, ingredientMode: true }, status: 'Opcional', caption: '' },
  { rules: { minSelect: 2 }, chosen: 'Queso', status: 'Falta elegir', caption: 'Queso' },
  { rules: { required: true }, chosen: 'Queso', status: '1 elegido', caption: 'Queso' },
  {
    rules: { ingredientMode: true },
    chosen: 'Queso',
    status: '1 elegido',
    caption: 'Sin Queso',
  },
  { chosen: '2×Queso Tocino Palta', status: '4 elegidos', caption: '2× Queso, Tocino +1' },
  {
    rules: { freeIncludedQuantity: 2 },
    options: mixed,
    status: 'Opcional',
    caption: 'Hasta 5 · 2 incluidas',
  },
  {
    rules: { freeIncludedQuantity: 1, creditPoolId: 'pool' },
    options: ['Chico -300'],
    status: 'Opcional',
    caption: 'Hasta 5 · 1 incluida · −$300 c/u · 0/4 créditos',
  },
])('a heading says "$status" and "$caption"', (heading) => {
  const { rules, options = toppings, chosen = '', locked = false, status, caption } = heading;
  const group = groupOf('Agregados', options, rules);
  const choices = pick(chosen);
  expect(groupStatus(group, groupUnits(choices), locked).text).toBe(status);
  // More units than credits, 5 against 4: the hint has to stop at "0/4" and not go below zero.
  const hints = ruleHints(group, choices, { pool: 4 }, { pool: 5 });
  // The summary is empty while nothing is chosen, and then the hints take its place.
  expect(chosenSummary(group, choices) || hints).toBe(caption);
});

// Free units go out in the order of the list: for "Palta Queso" with one free, Queso gets it
// though Palta was chosen first. With 2×Queso and one free, the row keeps its price, since only
// part of it is covered.
test.each([
  ['Palta Queso', 1, ['Incluido', '+$800']],
  ['2×Queso', 1, ['+$500', '+$800']],
  ['2×Queso Palta', 3, ['Incluido', 'Incluido']],
  ['', 3, ['+$500', '+$800']],
])('with "%s" chosen and %d free, the rows say %j', (chosen, freeIncludedQuantity, prices) => {
  const group = groupOf('Agregados', mixed, { freeIncludedQuantity });
  const choices = pick(chosen);
  const free = freeUnitsByOption(group, choices);
  // Zero for what isn't chosen, so that its row shows a price even while free units are left.
  const qtyOf = (id: string) => choices.find(({ optionId }) => optionId === id)?.qty ?? 0;
  expect(
    group.options.map(({ id, priceDelta }) => optionPriceText(priceDelta, qtyOf(id), free[id])),
  ).toEqual(prices);
});

it('writes prices that are lower or nothing', () => {
  // Rows use the plain hyphen, where the heading above has the longer sign. A price of zero reads
  // as included without any free unit.
  expect([optionPriceText('-300.00', 0), optionPriceText('0.00', 0)]).toEqual([
    '-$300',
    'Incluido',
  ]);
});
