/*
 * Sets up the form for a choice group, new or saved, with limits that start at 1 and 1 for a new
 * one. useRecordSheet gets the writes and the check.
 */
import { FieldProblem } from '@/core/forms/FieldProblem';
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { bundleItemGroupWrites } from '@/domain/catalog/products/bundleQueries';
import type { BundleItemGroup } from '@/domain/catalog/products/types';

const MOST = 99;

export const useComboGroupForm = (
  productId: string,
  group: BundleItemGroup | undefined,
  onClose: () => void,
) =>
  useRecordSheet({
    record: group,
    writes: bundleItemGroupWrites(productId),
    fields: {
      name: group?.name ?? '',
      minSelect: String(group?.minSelect ?? 1),
      maxSelect: String(group?.maxSelect ?? 1),
    },
    // Blank limits read as 0. That is allowed as a minimum, making the choice optional, but not as
    // a maximum, which must be at least 1. As the minimum can't exceed the maximum, the limit of
    // 99 holds for both.
    read(fields) {
      const name = fields.name.trim();
      const minSelect = Number(fields.minSelect);
      const maxSelect = Number(fields.maxSelect);
      if (!name) return new FieldProblem('Nombre', 'Poné un nombre al grupo.');
      if (maxSelect < Math.max(1, minSelect))
        return new FieldProblem('Máximo', 'El máximo debe ser ≥ 1 y ≥ al mínimo.');
      return maxSelect > MOST
        ? new FieldProblem('Máximo', 'El máximo permitido es 99.')
        : { name, minSelect, maxSelect };
    },
    onClose,
  });
