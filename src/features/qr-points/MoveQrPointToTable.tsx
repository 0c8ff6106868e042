/*
 * Lets the user say on which table a printed code is now stuck, and hands that table's id to
 * onMove. Choices, target and warnings are worked out from the tables at each render, while the
 * state holds only the chosen id. The move itself and its busy flag belong to the caller.
 */
import { useState } from 'react';
import type { QrPoint } from '@/domain/room/qr-points/types';
import { useTables } from '@/domain/room/tables/tableQueries';
import { Button, Callout, Card, Select, Text } from '@/ui';
import { colors, font, space } from '@/ui/tokens';

type MoveQrPointToTableProps = {
  point: QrPoint;
  busy: boolean;
  /**
   * Called only with the id of a table that is among the choices at that render.
   */
  onMove: (tableId: string) => void;
};

/** For a code that was stuck on another table. Nothing is printed anew. */
export function MoveQrPointToTable({ point, busy, onMove }: MoveQrPointToTableProps) {
  // This hook and the state below come before the early return, because hooks must run in the same
  // order at every render. isLoadingError tells of a first read that failed: a later failure
  // leaves the tables already read in use.
  const {
    data: tables = [],
    isSuccess,
    isLoadingError,
    refetch,
  } = useTables(point.mode === 'TABLE');
  const [chosenId, setChosenId] = useState<string | null>(null);
  if (point.mode !== 'TABLE') return null;
  const { tableCode } = point;
  // For a code on table 1, this drops table 1 and the tables of other branches. Tables that have a
  // code of their own stay in, and a warning is shown once one is chosen.
  const choices = tables.filter(
    ({ id, locationId }) => id !== point.tableId && locationId === point.locationId,
  );
  // A colleague may have moved the code there already, or deleted the table.
  const target = choices.find(({ id }) => id === chosenId);
  // Searched in all the tables, since choices leaves out the very one the code is on.
  const present = tables.find(({ id }) => id === point.tableId);
  // Where the codes of two tables were mixed up, the other one is there already.
  const hasOther = present?.permanentId && present.permanentId !== point.id;
  // Tells whether the present table would be left without a code. If code A is assigned to table 1
  // but that table's permanentId is B, it keeps B and no warning is due. Only an explicit false in
  // tableHasQr rules the warning out: an absent value doesn't.
  const takesCode = point.tableHasQr !== false && !hasOther;
  return (
    <Card style={{ gap: space.md }}>
      <Text style={{ fontWeight: font.weight.bold }}>¿A qué mesa está pegado?</Text>
      <Text variant="caption" tone="muted">
        Si despegaste este código y lo pusiste en otra mesa, decilo acá. El código impreso no
        cambia: no hay que reimprimir nada.
      </Text>
      <Select
        label="Mesa"
        placeholder={tableCode ? `Ahora: mesa ${tableCode}` : 'Elegí una mesa'}
        value={target?.id}
        options={choices.map(({ id, code }) => ({ value: id, label: `Mesa ${code}` }))}
        onChange={setChosenId}
        disabled={busy}
      />
      {target && takesCode ? (
        <Text variant="caption" style={{ color: colors.warning }}>
          {tableCode
            ? `La mesa ${tableCode} va a quedar sin código hasta que le pegues otro.`
            : 'La mesa que lo tenía va a quedar sin código.'}
        </Text>
      ) : null}
      {target?.permanentId && target.permanentId !== point.id ? (
        <Text variant="caption" style={{ color: colors.warning }}>
          La mesa {target.code} ya tenía otro código. Escanealo también y decí en qué mesa está.
        </Text>
      ) : null}
      {isLoadingError ? (
        <Callout
          variant="warning"
          title="No se pudieron cargar las mesas"
          action={{ label: 'Reintentar', onPress: () => void refetch() }}
        />
      ) : null}
      {choices.length === 0 && isSuccess ? (
        <Text variant="caption" tone="faint">
          No hay otras mesas en esta sucursal sin código propio.
        </Text>
      ) : null}
      <Button
        title="Está pegado en esta mesa"
        variant="secondary"
        loading={busy}
        disabled={!target}
        onPress={() => target && onMove(target.id)}
      />
    </Card>
  );
}
