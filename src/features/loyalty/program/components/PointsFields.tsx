/*
 * Draws the four number fields that a points program needs, for the form that creates one and the
 * form that edits one. It keeps no state: the texts come in through fields, and an edit goes back
 * to the parent as a partial change.
 */
import { FieldPair } from '@/ui';
import { NumberField } from '../NumberField';
import type { ProgramFields } from '../programFields';

/**
 * Just these four, so the create form's state fits as well, though it has no isActive or caps.
 */
type Fields = Pick<
  ProgramFields,
  'pointsPerUnitSpent' | 'unitAmount' | 'redemptionThreshold' | 'pointValueAmount'
>;

type PointsFieldsProps = {
  fields: Fields;
  /**
   * Gets one field per call, such as { unitAmount: '1000' }, so the receiver has to merge it.
   */
  onChange: (changes: Partial<Fields>) => void;
  disabled: boolean;
};

/** What points are earned for, and what they are worth. */
export const PointsFields = ({ fields, onChange, disabled }: PointsFieldsProps) => (
  <>
    <FieldPair>
      <NumberField
        label="Puntos por unidad"
        unit="puntos"
        decimals
        disabled={disabled}
        value={fields.pointsPerUnitSpent}
        onChange={(pointsPerUnitSpent) => onChange({ pointsPerUnitSpent })}
      />
      <NumberField
        label="Monto por punto (CLP)"
        money
        disabled={disabled}
        value={fields.unitAmount}
        onChange={(unitAmount) => onChange({ unitAmount })}
      />
    </FieldPair>
    <FieldPair>
      <NumberField
        label="Mínimo para canjear (pts)"
        unit="puntos"
        disabled={disabled}
        value={fields.redemptionThreshold}
        onChange={(redemptionThreshold) => onChange({ redemptionThreshold })}
      />
      <NumberField
        label="Valor de 1 punto (CLP)"
        money
        disabled={disabled}
        value={fields.pointValueAmount}
        onChange={(pointValueAmount) => onChange({ pointValueAmount })}
      />
    </FieldPair>
  </>
);
