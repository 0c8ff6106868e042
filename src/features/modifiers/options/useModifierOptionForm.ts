/*
 * Gives useRecordSheet the starting values of a modifier option and the way back from them to the
 * input that is written. A given option fills the fields, a new one starts empty, active and not
 * the default. On the way back read answers with either the input or a FieldProblem.
 */
import { FieldProblem } from '@/core/forms/FieldProblem';
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { wholePesosText } from '@/core/money/wholePesosText';
import { modifierOptionWrites } from '@/domain/catalog/modifiers/modifierOptionQueries';
import type { ModifierOption } from '@/domain/catalog/modifiers/types';

export type ModifierOptionFormProps = {
  groupId: string;
  /** Missing for a new one. */
  option?: ModifierOption;
  onClose: () => void;
};

export const useModifierOptionForm = ({ groupId, option, onClose }: ModifierOptionFormProps) =>
  useRecordSheet({
    record: option,
    writes: modifierOptionWrites(groupId),
    fields: {
      name: option?.name ?? '',
      description: option?.description ?? '',
      label: option?.label ?? '',
      /** Digits, after a "-" for a discount. */
      priceDelta: wholePesosText(option?.priceDelta ?? 0),
      isDefault: option?.isDefault ?? false,
      isActive: option?.isActive ?? true,
      /** Empty for none. */
      linkedVariantId: option?.linkedVariantId ?? '',
    },
    // The fields hold '' where the record holds null, so read turns emptied texts back into null.
    // A name of spaces is refused, since it is trimmed before the check, and a priceDelta of
    // "-500" becomes the number -500.
    read(fields) {
      const name = fields.name.trim();
      if (!name) return new FieldProblem('Nombre', 'El nombre es obligatorio.');
      return {
        ...fields,
        name,
        description: fields.description.trim() || null,
        label: fields.label.trim() || null,
        // Neither an empty field nor a lone "-" is an amount.
        priceDelta: Number(fields.priceDelta) || 0,
        linkedVariantId: fields.linkedVariantId || null,
      };
    },
    onClose,
  });
