/*
 * Pins down the assignment rules as plain functions: the sentences that describe them, what the
 * typed fields are read as, and which preset they match. Most cases start from the fields of a new
 * assignment and change only what they are about, so the defaults in `assignmentFields` are part
 * of what is expected.
 */
import {
  type AssignmentFields,
  assignmentFields,
  readAssignment,
  ruleSentence,
} from './assignmentFields';
import { describeModifierRules } from './describeModifierRules';
import { matchingPreset, offeredPresets } from './rulePresets';

const form = (changes: Partial<AssignmentFields> = {}) => ({ ...assignmentFields(), ...changes });

// Each row is minimum, maximum, required, free and the sentence. The same 2 to 3 reads differently
// when the group may be skipped. In the last row the maximum is below the minimum, as happens
// halfway through typing, and the minimum wins.
test.each([
  [0, 0, false, 0, 'El cliente no elige nada · opcional'],
  [1, 1, true, 0, 'El cliente elige exactamente 1 opción · obligatorio'],
  [
    0,
    10,
    false,
    1,
    'El cliente elige hasta 10 opciones · opcional · 1 opción gratis, el resto se cobra',
  ],
  [2, 3, true, 0, 'El cliente elige entre 2 y 3 opciones · obligatorio'],
  [2, 3, false, 0, 'Puede omitir este grupo; si lo usa, elige entre 2 y 3 opciones · opcional'],
  [3, 1, true, 0, 'El cliente elige exactamente 3 opciones · obligatorio'],
])('%d to %d, required %s, %d free', (minSelect, maxSelect, required, freeIncluded, sentence) => {
  expect(describeModifierRules({ minSelect, maxSelect, required, freeIncluded })).toBe(sentence);
});

// A string is the refusal, compared whole; an object names only the fields that matter to the
// case. The slip "1a" passes as a minimum of 1, while a maximum has to be a clean integer.
test.each<[string, Partial<AssignmentFields>, object | string]>([
  ['no maximum', { maxSelect: '' }, 'El máximo debe ser al menos 1.'],
  ['half an option', { maxSelect: '1.5' }, 'El máximo debe ser al menos 1.'],
  [
    'a minimum above the maximum',
    { minSelect: '3', maxSelect: '2' },
    'El máximo no puede ser menor que el mínimo.',
  ],
  ['a slip of the finger', { minSelect: '1a' }, { minSelect: 1, maxSelect: 1 }],
  [
    'a pool',
    { creditPoolId: 'pool', freeIncluded: '3' },
    { creditPoolId: 'pool', freeIncludedQuantity: 3 },
  ],
  [
    'ingredients to leave out',
    { ingredientMode: true, creditPoolId: 'pool', freeIncluded: '2' },
    { creditPoolId: null, freeIncludedQuantity: 0 },
  ],
])('reads %s', (_what, changes, read) => {
  // The group is filled in because without one the valid cases would be refused for that instead.
  const input = readAssignment(form({ modifierGroupId: 'sauces', ...changes }));
  expect(input).toEqual(typeof read === 'string' ? read : expect.objectContaining(read));
});

test('the sentence follows the typing, and leaves out what a pool decides', () => {
  // A blank maximum is told as 1 here, although `readAssignment` refuses to save it.
  expect(ruleSentence(form({ maxSelect: '' }))).toBe('El cliente elige hasta 1 opción · opcional');
  // The 2 typed as free must not appear in the sentence, since the pool does the counting.
  expect(ruleSentence(form({ freeIncluded: '2', creditPoolId: 'pool' }))).toBe(
    'El cliente elige hasta 1 opción · opcional. Comparte un cupo limitado entre los grupos vinculados; no se puede exceder.',
  );
});

// Undefined means that no preset matches: "00" isn't taken for the "0" of a preset. In ingredient
// mode the typed free option is ignored, so the last row matches a preset without it.
test.each<[Partial<AssignmentFields>, string | undefined]>([
  [{}, 'Opcional · elige 1'],
  [{ minSelect: '00' }, undefined],
  [{ maxSelect: '10', freeIncluded: '1' }, '1 gratis, luego cobra'],
  [{ maxSelect: '10', freeIncluded: '1', ingredientMode: true }, 'Opcional · varios'],
])('%j is the preset %s', (changes, label) => {
  expect(matchingPreset(form(changes))?.label).toBe(label);
});

test('a group that draws on a pool is offered no free choice of its own', () => {
  expect(offeredPresets(form({ creditPoolId: 'pool' }))).toHaveLength(3);
});
