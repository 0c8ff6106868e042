import { plainQuantity } from '@/core/text/quantity';

const MOST = 999_999_999;

/** What is wrong with the first stock of something that is counted in units; null when nothing is. */
export function validateInitialQuantity(text: string): string | null {
  if (!/^\d+$/.test(plainQuantity(text))) return 'Ingresá una cantidad válida, mayor o igual a 0.';
  return Number(text) > MOST ? 'La cantidad debe estar entre 0 y 999.999.999.' : null;
}
