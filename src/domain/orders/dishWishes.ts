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
  const told = partsOf(dish.notes);
  // It may itself begin with some of that: a table's later orders repeat what was said with its first one.
  const all = partsOf(said);
  if (all.every((part) => told.includes(part))) return dish;
  return { ...dish, notes: [...new Set([...all, ...told])].join(SEPARATOR) };
}

/** In letters, of the note that people can type for a whole order. */
export const ORDER_NOTE_MAX_LENGTH = 200;

/**
 * The own note of an order whose dishes tell it, too. What was said at a table adds up from order to order, and a
 * service may refuse what is longer than anybody can type.
 */
export const besideDishes = (note: string | null | undefined) =>
  note && note.length <= ORDER_NOTE_MAX_LENGTH ? note : undefined;

/** Each of what was said in a note. */
export const partsOf = (note: string | null | undefined) =>
  (note?.split(SEPARATOR) ?? []).map((part) => part.trim()).filter(Boolean);

/** In one line. The notes lead, because they may begin with an `offlineMark`. */
export function wishesText(dish: Partial<DishWishes>): string | null {
  const texts: Record<keyof DishWishes, string | null | undefined> = { notes: dish.notes };
  return Object.values(texts).filter(Boolean).join(SEPARATOR) || null;
}
