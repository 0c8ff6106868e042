/*
 * Lets those who may manage it edit an existing loyalty program, and shows the others its fields
 * read-only. The stored program becomes texts through programFields, edits gather in the record
 * form, and a save checks the texts before programChanges turns the changed ones into what is
 * sent. The program's type decides which fields are drawn and can't be changed here.
 */
import { useRecordForm } from '@/core/forms/useRecordForm';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { useUpdateLoyaltyProgram } from '@/domain/guests/loyalty/loyaltyQueries';
import type { LoyaltyProgram } from '@/domain/guests/loyalty/types';
import { Badge, Button, FailureNote, FieldPair, SwitchRow, TextField } from '@/ui';
import { colors } from '@/ui/tokens';
import { NumberField } from '../NumberField';
import { Panel } from '../Panel';
import { programChanges, programFields, programProblem } from '../programFields';
import { PointsFields } from './PointsFields';

type ConfigProgramPanelProps = { program: LoyaltyProgram; canManage: boolean };

export function ConfigProgramPanel({ program, canManage }: ConfigProgramPanelProps) {
  const { fields, change, changes, isChanged, reset } = useRecordForm(programFields(program));
  const { mutateAsync: update } = useUpdateLoyaltyProgram();
  const { send, refuse, failure, isRunning } = useSheetWrites(reset);
  // Makes the fields read-only. The switch, the failure note and the save button aren't drawn at
  // all without canManage.
  const disabled = !canManage;
  // Any type other than CASHBACK gets the points badge and the points fields.
  const isCashback = program.type === 'CASHBACK';
  // Checks all the fields but sends only the changed ones: with a new name alone, just { name }
  // goes out. A blank name, or a part of a point in a cap, is refused and update isn't called.
  function save() {
    const problem = programProblem(fields);
    if (problem) return refuse(problem);
    void send(() => update(programChanges(changes)), { doneText: 'Programa actualizado' });
  }

  return (
    <Panel
      title="Configuración"
      action={
        isCashback ? (
          <Badge label="Cashback" color={colors.textMuted} />
        ) : (
          <Badge label="Puntos" color={colors.accent} />
        )
      }
    >
      <TextField
        label="Nombre"
        editable={canManage}
        value={fields.name}
        onChangeText={(name) => change({ name })}
      />
      {isCashback ? (
        <NumberField
          label="% de cashback"
          unit="%"
          disabled={disabled}
          value={fields.cashbackPercent}
          onChange={(cashbackPercent) => change({ cashbackPercent })}
        />
      ) : (
        <>
          <PointsFields fields={fields} onChange={change} disabled={disabled} />
          <NumberField
            label="Expiración (días)"
            unit="días"
            disabled={disabled}
            value={fields.pointsExpiryDays}
            onChange={(pointsExpiryDays) => change({ pointsExpiryDays })}
          />
          <FieldPair>
            <NumberField
              label="Tope diario (pts)"
              unit="puntos"
              disabled={disabled}
              value={fields.dailyEarnPointCap}
              onChange={(dailyEarnPointCap) => change({ dailyEarnPointCap })}
            />
            <NumberField
              label="Tope por orden (pts)"
              unit="puntos"
              disabled={disabled}
              value={fields.perOrderEarnPointCap}
              onChange={(perOrderEarnPointCap) => change({ perOrderEarnPointCap })}
            />
          </FieldPair>
        </>
      )}
      {canManage ? (
        <>
          <SwitchRow
            label="Programa activo"
            value={fields.isActive}
            onValueChange={(isActive) => change({ isActive })}
          />
          <FailureNote failure={failure} />
          <Button
            title="Guardar cambios"
            loading={isRunning}
            disabled={!isChanged}
            onPress={save}
          />
        </>
      ) : null}
    </Panel>
  );
}
