import { type Infer, optional, string, type } from 'superstruct';
import { orNull } from '@/core/device/storedShapes';
import type { Whole } from './Whole';

/**
 * What guests want of a dish, beside its options. A dish takes all of it along: from the cart to the service, to the
 * kitchen and its papers, and to whoever reads the order. Only the functions below name the fields, and the forms
 * that ask for them.
 */
export const dishWishes = type({ notes: orNull(optional(string())) });

export type DishWishes = Whole<Infer<typeof dishWishes>>;

/** Those of a dish, or what somebody has entered for one. */
export const wishesOf = (dish?: Partial<DishWishes>): DishWishes => ({
  notes: dish?.notes?.trim() || null,
});

export type SentWishes = { [Wish in keyof DishWishes]?: NonNullable<DishWishes[Wish]> };

/** For the service, which refuses fields that are empty. */
export const sentWishes = (dish: Partial<DishWishes>): Whole<SentWishes> => ({
  notes: dish.notes || undefined,
});

export const SEPARATOR = ' · ';

/** With what was said of the whole order, which leads: it may be an allergy. */
export function withOrderNote<Dish extends Partial<DishWishes>>(dish: Dish, said?: string | null) {
  const note = said?.trim();
  // "Sin sal" is part of "Sin salsa", and something else.
  const isTold = `${SEPARATOR}${dish.notes ?? ''}${SEPARATOR}`.includes(
    `${SEPARATOR}${note}${SEPARATOR}`,
  );
  if (!note || isTold) return dish;
  return { ...dish, notes: [note, dish.notes].filter(Boolean).join(SEPARATOR) };
}

/** In one line. The notes lead, because they may begin with an `offlineMark`. */
export function wishesText(dish: Partial<DishWishes>): string | null {
  const texts: Record<keyof DishWishes, string | null | undefined> = { notes: dish.notes };
  return Object.values(texts).filter(Boolean).join(SEPARATOR) || null;
}
