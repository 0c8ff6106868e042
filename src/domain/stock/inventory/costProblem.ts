import { plainQuantity } from '@/core/text/quantity';

/** What is wrong with a cost as its field holds it. */
export const costProblem = (typed: string): string | undefined =>
  Number(plainQuantity(typed)) < 0 ? 'El costo no puede ser negativo.' : undefined;
