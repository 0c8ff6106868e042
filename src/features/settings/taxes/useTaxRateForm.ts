/*
 * Sets up the sheet form for one tax rate, new when none is given. Fields start from the rate or
 * from defaults, and read turns what was typed into values to write, or into a problem that names
 * the field.
 */
import { FieldProblem } from '@/core/forms/FieldProblem';
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { plainQuantity } from '@/core/text/quantity';
import type { TaxRate } from '@/domain/branches/tax-rates/taxRate';
import { taxRateWrites } from '@/domain/branches/tax-rates/taxRateQueries';
import { parsePercentage } from './taxRateRules';

export const useTaxRateForm = (rate: TaxRate | undefined, onClose: () => void) =>
  useRecordSheet({
    record: rate,
    writes: taxRateWrites,
    fields: {
      name: rate?.name ?? '',
      percentage: plainQuantity(String(rate?.percentage ?? '')),
      isDefault: rate?.isDefault ?? false,
      isActive: rate?.isActive ?? true,
    },
    read(fields) {
      const name = fields.name.trim();
      if (!name) return new FieldProblem('Nombre', 'El nombre es obligatorio.');
      const { value: percentage, error } = parsePercentage(fields.percentage);
      // The error is tested and not the value, because 0 is a valid percentage and would count as
      // false.
      return error === undefined
        ? { ...fields, name, percentage }
        : new FieldProblem('Porcentaje', error);
    },
    onClose,
  });
