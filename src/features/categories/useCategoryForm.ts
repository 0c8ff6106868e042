/*
 * Backs the sheet that creates or edits a category: the record, or defaults where there is none,
 * fills the fields, and read turns them back into values to write.
 */
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { categoryWrites } from '@/domain/catalog/categories/categoryQueries';
import type { Category } from '@/domain/catalog/categories/types';

export const useCategoryForm = (category: Category | undefined, onClose: () => void) =>
  useRecordSheet({
    record: category,
    writes: categoryWrites,
    fields: {
      name: category?.name ?? '',
      description: category?.description ?? '',
      parentId: category?.parentId ?? null,
      color: category?.color ?? null,
      iconUrl: category?.iconUrl ?? null,
      ticketPriority: String(category?.ticketPriority ?? 0),
      printStation: category?.printStation ?? '',
      isActive: category?.isActive ?? true,
    },
    // A returned text is the problem to show; an object is what gets saved. Emptied texts become
    // null. The priority keeps its digits only: "12 " gives 12, and an emptied field gives 0.
    read(fields) {
      const name = fields.name.trim();
      if (!name) return 'El nombre es obligatorio.';
      return {
        ...fields,
        name,
        description: fields.description.trim() || null,
        ticketPriority: Number(fields.ticketPriority.replace(/\D/g, '')),
        printStation: fields.printStation.trim() || null,
      };
    },
    onClose,
  });
