/*
 * Connects the category form to the shared record sheet: it fills the fields from the category or
 * with defaults, checks and converts them for saving, and settles what follows a save. Missing
 * texts become empty strings for the inputs, and `read` turns blank ones back into null.
 */
import { FieldProblem } from '@/core/forms/FieldProblem';
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { categoryWrites } from '../categoryQueries';
import type { Category } from '../types';

type Endings = { onClose: () => void; onCreated?: (category: Category) => void };

/** `category` is missing for a new one, which is called `name` at first. */
export const useCategoryForm = (
  category: Category | undefined,
  name = '',
  { onClose, onCreated }: Endings,
) =>
  useRecordSheet({
    record: category,
    writes: categoryWrites,
    fields: {
      name: category?.name ?? name,
      description: category?.description ?? '',
      parentId: category?.parentId ?? null,
      color: category?.color ?? null,
      iconUrl: category?.iconUrl ?? null,
      ticketPriority: String(category?.ticketPriority ?? 0),
      printStation: category?.printStation ?? '',
      isActive: category?.isActive ?? true,
    },
    // A name of blanks is refused. '  Sopas ' is saved as 'Sopas', and an emptied priority as 0,
    // since Number('') is 0.
    read(fields) {
      if (!fields.name.trim()) return new FieldProblem('Nombre', 'El nombre es obligatorio.');
      return {
        ...fields,
        name: fields.name.trim(),
        description: fields.description.trim() || null,
        ticketPriority: Number(fields.ticketPriority),
        printStation: fields.printStation.trim() || null,
      };
    },
    onClose,
    // onCreated comes first, so the caller has the new category before the form closes.
    onSaved(saved) {
      if (!category) onCreated?.(saved);
      onClose();
    },
  });
