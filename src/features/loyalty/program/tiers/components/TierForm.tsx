/*
 * Adds a tier or edits the one it is given. Its texts live in useRecordSheet, which gets read to
 * turn them into numbers or a message. A new tier starts with no name, 0 points and a multiplier
 * of 1.5. A blank name is held back by the locked button, as read doesn't check it.
 */
import { useRecordSheet } from '@/core/forms/useRecordSheet';
import { isWhole, NOT_IN_PARTS } from '@/core/text/quantity';
import { loyaltyTierWrites } from '@/domain/guests/loyalty/loyaltyQueries';
import type { LoyaltyTier } from '@/domain/guests/loyalty/types';
import { FieldPair, TextField } from '@/ui';
import { NumberField } from '../../NumberField';
import { numberText, typedNumber } from '../../numberTexts';
import { PartFormActions } from '../../parts/PartFormActions';

type TierFormProps = {
  /** Missing for a new one. */
  tier?: LoyaltyTier;
  onClose: () => void;
};

export function TierForm({ tier, onClose }: TierFormProps) {
  const { fields, change, ...form } = useRecordSheet({
    record: tier,
    writes: loyaltyTierWrites,
    fields: {
      name: tier?.name ?? '',
      minPoints: numberText(tier?.minPoints ?? 0),
      multiplier: numberText(tier?.multiplier ?? 1.5),
    },
    // A returned text is a problem, an object is what gets sent. Empty numbers get neutral values:
    // 0 points and a multiplier of 1.
    read({ name, minPoints, multiplier }) {
      // Asked of the text first, because typedNumber would let "10.5" through as 10.5.
      if (!isWhole(minPoints)) return NOT_IN_PARTS;
      return {
        name,
        minPoints: typedNumber(minPoints) ?? 0,
        multiplier: typedNumber(multiplier) ?? 1,
      };
    },
    onClose,
    texts: { created: 'Nivel agregado', changed: 'Nivel actualizado' },
  });
  return (
    <>
      <TextField
        label="Nombre"
        placeholder="Ej. Oro"
        // The form may lie below the screen.
        autoFocus={tier !== undefined}
        value={fields.name}
        onChangeText={(name) => change({ name })}
      />
      <FieldPair>
        <NumberField
          label="Pts mínimos"
          unit="puntos"
          value={fields.minPoints}
          onChange={(minPoints) => change({ minPoints })}
        />
        <NumberField
          label="Multiplicador"
          decimals
          value={fields.multiplier}
          onChange={(multiplier) => change({ multiplier })}
        />
      </FieldPair>
      <PartFormActions
        addLabel="Agregar nivel"
        isEditing={tier !== undefined}
        form={form}
        disabled={!fields.name.trim()}
        onCancel={onClose}
      />
    </>
  );
}
