import { formatQuantity } from '@/core/text/quantity';

/** How many records a list screen asks for at a time. */
export const LIST_PAGE_LIMIT = 100;

/** "40 de 120 roles" while there are more than are shown, else "40 roles" or "1 reserva". */
export function listSummary(
  shown: number,
  total: number | null | undefined,
  plural: string,
  singular?: string,
) {
  if (total && total > shown)
    return `${formatQuantity(shown)} de ${formatQuantity(total)} ${plural}`;
  return `${formatQuantity(shown)} ${shown === 1 && singular ? singular : plural}`;
}
