/*
 * Offers the form for a new loyalty program to those who may manage it, and an empty state that
 * points to an administrator to the others. The texts start from NEW_PROGRAM and live in local
 * state; submit checks them with programProblem and builds the request with newProgram. Changing
 * the type swaps the fields on show but keeps what was typed in the hidden ones, so switching back
 * loses nothing, and newProgram leaves them out.
 */
import Star from 'lucide-react-native/icons/star';
import { useState } from 'react';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { useCreateLoyaltyProgram } from '@/domain/guests/loyalty/loyaltyQueries';
import { Button, FailureNote, Select, StateView, Text, TextField } from '@/ui';
import { NumberField } from '../NumberField';
import { Panel } from '../Panel';
import { NEW_PROGRAM, newProgram, programProblem } from '../programFields';
import { PointsFields } from './PointsFields';

/**
 * The values stay literals through "as const", so a choice fits the type of the program's field.
 */
const TYPES = [
  { value: 'POINTS', label: 'Puntos' },
  { value: 'CASHBACK', label: 'Cashback (CLP)' },
] as const;

const EARN_BASES = [
  { value: 'NET_PRE_TAX', label: 'Neto (pre-impuesto)' },
  { value: 'SUBTOTAL', label: 'Subtotal' },
  { value: 'GROSS', label: 'Total (con impuesto)' },
] as const;

export const CreateProgramPanel = ({ canManage }: { canManage: boolean }) =>
  canManage ? (
    <CreateProgram />
  ) : (
    <StateView
      empty
      emptyIcon={Star}
      emptyLabel="Aún no hay programa de fidelidad. Pedí a un administrador que lo cree."
    />
  );

function CreateProgram() {
  const [fields, setFields] = useState(NEW_PROGRAM);
  // Merges into the latest state and not the rendered one, so two changes in a row both stick: {
  // type } followed by { name } ends with both.
  const change = (changes: Partial<typeof NEW_PROGRAM>) =>
    setFields((before) => ({ ...before, ...changes }));
  const { mutateAsync: create } = useCreateLoyaltyProgram();
  const { send, refuse, failure, isRunning } = useSheetWrites();

  // Nothing is sent while a problem stands. Otherwise the texts become numbers on the way out,
  // such as cashbackPercent "5" to 5.
  function submit() {
    const problem = programProblem(fields);
    if (problem) return refuse(problem);
    void send(() => create(newProgram(fields)), { doneText: 'Programa creado' });
  }

  return (
    <Panel title="Crear programa de fidelidad">
      <TextField label="Nombre" value={fields.name} onChangeText={(name) => change({ name })} />
      <Select
        label="Tipo"
        options={TYPES}
        value={fields.type}
        onChange={(type) => change({ type: type ?? 'POINTS' })}
      />
      <Select
        label="Base de cálculo"
        options={EARN_BASES}
        value={fields.earnBasis}
        onChange={(earnBasis) => change({ earnBasis: earnBasis ?? 'NET_PRE_TAX' })}
      />
      {fields.type === 'CASHBACK' ? (
        <NumberField
          label="% de cashback"
          unit="%"
          value={fields.cashbackPercent}
          onChange={(cashbackPercent) => change({ cashbackPercent })}
        />
      ) : (
        <>
          <PointsFields fields={fields} onChange={change} disabled={false} />
          <NumberField
            label="Expiración (días, opcional)"
            unit="días"
            value={fields.pointsExpiryDays}
            onChange={(pointsExpiryDays) => change({ pointsExpiryDays })}
          />
        </>
      )}
      <Text variant="caption" tone="faint">
        Podrás ajustar niveles y reglas una vez creado el programa.
      </Text>
      <FailureNote failure={failure} />
      <Button title="Crear programa" loading={isRunning} onPress={submit} />
    </Panel>
  );
}
