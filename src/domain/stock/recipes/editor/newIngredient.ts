import type { InventoryItem } from '../../inventory/types';

type Take = (item: InventoryItem) => void;

let waiting: Take | undefined;

/** For a recipe that people leave for another page, to create there what it lacks. */
export function awaitNewIngredient(take: Take) {
  waiting = take;
}

/** Gives it to the recipe that it was created for, if there is one. */
export function handOverNewIngredient(item: InventoryItem) {
  waiting?.(item);
  waiting = undefined;
}
