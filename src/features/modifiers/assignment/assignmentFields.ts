/*
 * Translates between a saved assignment and the texts of its form. `assignmentFields` fills the
 * form, `readAssignment` checks it and gives either the input to send or a message, and
 * `ruleSentence` describes the same fields while they are still half typed. The first two are
 * strict about numbers where the sentence falls back to defaults.
 */
import { isWhole, NOT_IN_PARTS } from '@/core/text/quantity';
import type {
  AssignmentInput,
  AssignmentRules,
  ProductModifierGroup,
} from '@/domain/catalog/modifiers/types';
import { typedCount } from '../typedCount';
import { describeModifierRules } from './describeModifierRules';

/** The rules as somebody types them. */
export type AssignmentFields = Pick<
  AssignmentRules,
  'required' | 'allowMultiple' | 'ingredientMode' | 'displayMode' | 'creditPoolId'
> & {
  modifierGroupId: string | null;
  minSelect: string;
  maxSelect: string;
  freeIncluded: string;
};

/**
 * A new assignment starts optional, with at most one option and nothing included.
 */
export const assignmentFields = (saved?: ProductModifierGroup): AssignmentFields => ({
  modifierGroupId: saved?.modifierGroupId ?? null,
  minSelect: String(saved?.minSelect ?? 0),
  maxSelect: String(saved?.maxSelect ?? 1),
  required: saved?.required ?? false,
  freeIncluded: String(saved?.freeIncludedQuantity ?? 0),
  allowMultiple: saved?.allowMultiple ?? true,
  ingredientMode: saved?.ingredientMode ?? false,
  displayMode: saved?.displayMode ?? 'AUTO',
  creditPoolId: saved?.creditPoolId ?? null,
});

/** Taking ingredients out is free, so that nothing included and no pool go with it. */
export function readAssignment({
  modifierGroupId,
  freeIncluded,
  ...fields
}: AssignmentFields): AssignmentInput | string {
  if (![fields.minSelect, freeIncluded].every(isWhole)) return NOT_IN_PARTS;
  const minSelect = typedCount(fields.minSelect);
  // Read with Number and not typedCount, so that slips are refused: "" gives 0, "1.5" isn't an
  // integer and "1a" is NaN, and all three fail the next check.
  const maxSelect = Number(fields.maxSelect);
  if (!Number.isSafeInteger(maxSelect) || maxSelect < 1) return 'El máximo debe ser al menos 1.';
  if (maxSelect < minSelect) return 'El máximo no puede ser menor que el mínimo.';
  if (!modifierGroupId) return 'Elegí un grupo de modificadores.';
  // A minimum of 2 can't be met by somebody allowed a single option. Taking ingredients out is
  // exempt.
  if (minSelect > 1 && !fields.allowMultiple && !fields.ingredientMode) {
    return 'Para pedir más de una opción, activá «Permitir varios».';
  }
  // Outside ingredient mode `creditPoolId` isn't set here, so the one in `fields` stays.
  const included = fields.ingredientMode
    ? { freeIncludedQuantity: 0, creditPoolId: null }
    : { freeIncludedQuantity: typedCount(freeIncluded) };
  // The order matters: the numbers must come after the texts in `fields`, and `included` last, or
  // the old pool would survive ingredient mode.
  return { modifierGroupId, ...fields, minSelect, maxSelect, ...included };
}

/** Whether the group itself has choices included in the price. */
export const hasOwnIncluded = ({ ingredientMode, creditPoolId }: AssignmentFields) =>
  !ingredientMode && !creditPoolId;

/** How the terminal will ask, told while somebody types. */
export function ruleSentence(fields: AssignmentFields): string {
  const rules = describeModifierRules({
    minSelect: numberIn(fields.minSelect, 0),
    maxSelect: numberIn(fields.maxSelect, 1),
    required: fields.required,
    freeIncluded: hasOwnIncluded(fields) ? numberIn(fields.freeIncluded, 0) : 0,
  });
  // Comes before the pool's sentence because a pool left in the fields doesn't count in this mode.
  if (fields.ingredientMode) {
    return `${rules}. Las opciones elegidas se envían a cocina como «SIN», sin recargo.`;
  }
  return fields.creditPoolId
    ? `${rules}. Comparte un cupo limitado entre los grupos vinculados; no se puede exceder.`
    : rules;
}

const numberIn = (text: string, otherwise: number) => {
  // Number("") is 0, so a blank text needs its own check: an empty maximum would otherwise read as
  // 0 instead of 1.
  const typed = Number(text);
  return text.trim() === '' || Number.isNaN(typed) ? otherwise : typed;
};
