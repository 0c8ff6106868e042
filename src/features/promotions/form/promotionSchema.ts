/*
 * Decides whether the form's values can be accepted and on which step the user must mend them.
 * `firstProblem` takes the rules that concern the chosen type, keeps the broken ones, adds the
 * step and label of their field, and returns the one on the earliest step. Steps are plain indexes
 * into PROMOTION_STEPS, so its order and the field lists must agree.
 */
import { isCalendarDate } from '@/core/dates/calendarDate';
import type { PromotionType } from '@/domain/sales/promotions/promotion';
import type { PromotionFormValues } from './promotionValues';

type Field = keyof PromotionFormValues;

type Rule = {
  field: Field;
  isBroken: (values: PromotionFormValues) => boolean;
  message: string;
  /** The types that have the field; without them, all. Nobody can mend what isn't on the screen. */
  of?: readonly PromotionType[];
};

/**
 * The types whose form shows the discount section; FREE_ITEM does not.
 */
const DISCOUNTS: PromotionType[] = ['ORDER_DISCOUNT', 'ITEM_DISCOUNT', 'BUY_X_GET_Y', 'CUSTOM'];

/**
 * Accepts '3' and refuses '0', '1.5' and 'abc'. A blank text becomes 0 and is refused too, so
 * callers let blanks through beforehand.
 */
const isCount = (text: string) => Number.isInteger(Number(text)) && Number(text) >= 1;

const dateRule = (field: 'startDate' | 'endDate'): Rule => ({
  field,
  // Both dates are optional, so a blank one is no problem.
  isBroken: (values) => values[field] !== '' && !isCalendarDate(values[field]),
  message: 'Fecha inválida',
});
const countRule = (
  field: 'minQuantity' | 'buyQuantity' | 'getQuantity' | 'freeQuantity',
  of: PromotionType[],
): Rule => ({
  field,
  // Blank is accepted for all four quantities.
  isBroken: (values) => values[field].trim() !== '' && !isCount(values[field]),
  message: 'Cantidad inválida (entero ≥ 1)',
  of,
});

/**
 * Order matters within a step, because the sort is stable and the first broken rule is the one
 * shown. From 2025-03-01 to 2025-02-30 breaks both the calendar rule and the start-before-end
 * rule; the former stands first, so the user reads "Fecha inválida".
 */
export const promotionSchema: readonly Rule[] = [
  {
    field: 'name',
    isBroken: ({ name }) => name.trim() === '',
    message: 'El nombre es obligatorio',
  },
  { field: 'name', isBroken: ({ name }) => name.length > 140, message: 'Máximo 140 caracteres' },
  {
    field: 'description',
    isBroken: ({ description }) => description.length > 500,
    message: 'La descripción tiene un máximo de 500 caracteres',
  },
  {
    field: 'priority',
    // Blank passes; a sign or a decimal point does not.
    isBroken: ({ priority }) => !/^\d*$/.test(priority),
    message: 'La prioridad es un número entero',
  },
  dateRule('startDate'),
  dateRule('endDate'),
  {
    field: 'discountValue',
    // Written as a negated `>=` so that text which is no number is caught as well: NaN fails each
    // comparison, and `< 0` would let it through.
    isBroken: ({ discountValue }) => !(Number(discountValue) >= 0),
    message: 'No puede ser negativo',
    of: DISCOUNTS,
  },
  countRule('minQuantity', ['ITEM_DISCOUNT', 'FREE_ITEM']),
  countRule('buyQuantity', ['BUY_X_GET_Y']),
  countRule('getQuantity', ['BUY_X_GET_Y']),
  countRule('freeQuantity', ['FREE_ITEM']),
  {
    field: 'discountValue',
    isBroken: ({ discountType, discountValue }) =>
      discountType === 'PERCENT' && Number(discountValue) > 100,
    message: 'El porcentaje no puede superar 100',
    of: DISCOUNTS,
  },
  {
    field: 'endDate',
    // Year-first dates of equal length sort as text in calendar order. With a blank start no end
    // date is smaller, so the rule holds.
    isBroken: ({ startDate, endDate }) => endDate !== '' && endDate < startDate,
    message: 'La fecha de fin no puede ser anterior al inicio',
  },
  {
    field: 'categoryIds',
    // One of the two lists is enough; the problem is filed under the categories for both.
    isBroken: ({ categoryIds, productIds }) => categoryIds.length + productIds.length === 0,
    message: 'Elige al menos una categoría o producto',
    of: ['ITEM_DISCOUNT'],
  },
  {
    field: 'buyProductIds',
    isBroken: ({ buyProductIds, getProductIds }) =>
      buyProductIds.length === 0 || getProductIds.length === 0,
    message: 'Elige producto(s) de compra y de regalo',
    of: ['BUY_X_GET_Y'],
  },
  {
    field: 'freeProductIds',
    isBroken: ({ freeProductIds }) => freeProductIds.length === 0,
    message: 'Elige el producto gratis',
    of: ['FREE_ITEM'],
  },
];

export const PROMOTION_STEPS = [
  { id: 'benefit', label: 'Beneficio' },
  { id: 'conditions', label: 'Condiciones' },
  { id: 'schedule', label: 'Vigencia' },
] as const;

/**
 * Highest valid index, not the number of steps: 2 for three steps.
 */
export const LAST_STEP = PROMOTION_STEPS.length - 1;

const CONDITIONS: readonly Field[] = [
  'minOrderAmount',
  'categoryIds',
  'productIds',
  'minQuantity',
  'buyProductIds',
  'buyQuantity',
  'getProductIds',
  'getQuantity',
  'freeProductIds',
  'freeQuantity',
];
const SCHEDULE: readonly Field[] = [
  'startDate',
  'endDate',
  'priority',
  'stackable',
  'exclusiveGroup',
  'isActive',
];

/** Where the form shows the field. */
export function promotionStepForField(field: Field): number {
  // A field in neither list falls to step 0, so a new field of a later step must be listed, or its
  // problem will send the user to the wrong place.
  if (CONDITIONS.includes(field)) return 1;
  return SCHEDULE.includes(field) ? 2 : 0;
}

export type Problem = {
  step: number;
  message: string;
  /** The field to blame, by the first words of its label. */
  label?: string;
};

/**
 * Each text must match how the label on the screen begins: "Cantidad mínima" also fits "Cantidad
 * mínima para activar el regalo". Fields left out give a problem without a label.
 */
const LABELS: Partial<Record<Field, string>> = {
  name: 'Nombre',
  description: 'Descripción',
  priority: 'Prioridad',
  startDate: 'Desde',
  endDate: 'Hasta',
  minQuantity: 'Cantidad mínima',
  buyQuantity: 'Cantidad a comprar',
  getQuantity: 'Cantidad de regalo',
  freeQuantity: 'Cantidad gratis',
};

/** The first thing that is wrong up to a step, and from which one on. */
export function firstProblem(
  values: PromotionFormValues,
  { from = 0, to = LAST_STEP } = {},
): Problem | null {
  // Both bounds are inclusive: from 1 to 1 looks at the conditions alone. `filter` and `map` build
  // new arrays, so sorting doesn't disturb the schema.
  const broken = promotionSchema
    .filter(({ of, isBroken }) => (!of || of.includes(values.type)) && isBroken(values))
    .map(({ field, message }) => ({
      step: promotionStepForField(field),
      message,
      label: LABELS[field],
    }))
    .filter(({ step }) => step >= from && step <= to)
    .sort((a, b) => a.step - b.step);
  return broken[0] ?? null;
}
