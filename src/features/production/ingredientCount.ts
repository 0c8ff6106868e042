import type { ProductionRecipe } from './types';

/** What it uses up and what it yields, together. */
export const ingredientCount = ({ items }: ProductionRecipe) =>
  `${items.length} ${items.length === 1 ? 'ingrediente' : 'ingredientes'}`;
