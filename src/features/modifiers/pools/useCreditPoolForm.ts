/*
 * Gives useRecordSheet the starting texts of a credit pool, empty for a new one, and the checks
 * that turn them into the input to write.
 */
import { FieldProblem } from '@/core/forms/FieldProblem';
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { isWhole, NOT_IN_PARTS } from '@/core/text/quantity';
import { creditPoolWrites } from '@/domain/catalog/modifiers/creditPoolQueries';
import type { CreditPool } from '@/domain/catalog/modifiers/types';
import { typedCount } from '../typedCount';

export const useCreditPoolForm = (
  productId: string,
  pool: CreditPool | undefined,
  onClose: () => void,
) =>
  useRecordSheet({
    record: pool,
    writes: creditPoolWrites(productId),
    fields: { name: pool?.name ?? '', credits: String(pool?.credits ?? '') },
    read(fields) {
      const input = { name: fields.name.trim(), credits: typedCount(fields.credits) };
      if (!input.name) return new FieldProblem('Nombre', 'El nombre es obligatorio.');
      // Comes before the test for more than 0, so that "1.5" gets the message about parts; a typed
      // 0 passes here and is refused below.
      if (!isWhole(fields.credits)) return new FieldProblem('Créditos', NOT_IN_PARTS);
      return input.credits > 0
        ? input
        : new FieldProblem('Créditos', 'Los créditos deben ser un número mayor a 0.');
    },
    onClose,
  });
