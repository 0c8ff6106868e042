/*
 * Lets somebody pick a free table for a party, in a sheet opened from the reservation's actions.
 * The tables, their open orders and the reservations expected meanwhile are combined into one
 * list, with unreserved tables first. Above it stands why the party's own table won't do, if it
 * has none, is gone or is joined to another. A choice passes only the table's id to the caller,
 * which seats the party and reports progress through isSeating.
 */
import { useState } from 'react';
import { useCurrentBranchId } from '@/core/session/currentUserStore';
import type { Reservation } from '@/domain/room/reservations/types';
import { useExpectedMeanwhile } from '@/domain/room/reservations/useExpectedMeanwhile';
import { durationMinutes } from '@/domain/room/reservations/wallClock';
import { mainTableOf, tableName } from '@/domain/room/tables/joinedTables';
import { TableChip } from '@/domain/room/tables/TableChip';
import { TableColumns } from '@/domain/room/tables/TableColumns';
import { useOpenOrdersByTable, useTables } from '@/domain/room/tables/tableQueries';
import { pageState } from '@/shell/pages/pageQuery';
import { FormSheet, listSummary, StateView, Text } from '@/ui';
import { freeTables } from '../freeTables';

type FreeTablesSheetProps = {
  reservation: Reservation;
  /** The party is being seated at the table that was chosen. */
  isSeating: boolean;
  onChoose: (tableId: string) => void;
  onClose: () => void;
};

/** For a party at the door that has no table, or whose table is still taken. */
export function FreeTablesSheet({
  reservation,
  isSeating,
  onChoose,
  onClose,
}: FreeTablesSheetProps) {
  const { id: reservationId, customerName, partySize, startAt, endAt, tableId } = reservation;
  // Serves only to mark the chip while the party is being seated. If that fails, isSeating ends
  // and no chip stays marked.
  const [chosenId, setChosenId] = useState<string | null>(null);
  const query = useTables();
  const { byTable } = useOpenOrdersByTable();
  const state = pageState(query);
  // Stays falsy until the tables have loaded, so the sheet doesn't claim too early that the table
  // is gone. An empty list does count as gone.
  const isGone = tableId != null && query.data?.every(({ id }) => id !== tableId);
  const mainId = tableId && mainTableOf(query.data)(tableId);
  // Found only if the main table of the party's group carries joined codes. A table that stands
  // alone gives undefined and no note.
  const joined = query.data?.find(({ id, joinedCodes }) => id === mainId && joinedCodes);
  const free = freeTables(
    query.data ?? [],
    reservation,
    useCurrentBranchId(),
    new Set(byTable.keys()),
  );
  // The length as booked: from 20:00 to 21:30 it is 90 minutes.
  const stay = { reservationId, minutes: durationMinutes(startAt, endAt) };
  const expected = useExpectedMeanwhile(stay, query.data);
  // Tables expected by others are still offered, but after the rest and labelled with who they are
  // for. filter keeps the order within both halves.
  const unreserved = free.filter(({ id }) => !expected.has(id));
  const reserved = free.filter(({ id }) => expected.has(id));
  return (
    <FormSheet
      title="¿En qué mesa se sientan?"
      description={`${customerName} · ${listSummary(partySize, null, 'personas', 'persona')}`}
      onClose={onClose}
    >
      {tableId ? null : <Text tone="muted">La reserva todavía no tiene mesa.</Text>}
      {isGone ? <Text tone="muted">Su mesa ya no está en el salón.</Text> : null}
      {joined ? (
        <Text tone="muted">{`Su mesa está unida a otra: ${tableName(joined)}.`}</Text>
      ) : null}
      <StateView
        loading={state === 'loading'}
        error={state === 'failed'}
        errorLabel="No se pudieron cargar las mesas."
        onRetry={() => void query.refetch()}
        empty={free.length === 0}
        emptyLabel="No hay ninguna mesa libre en este momento."
      >
        <TableColumns label="Mesas libres">
          {[...unreserved, ...reserved].map((table) => (
            <TableChip
              key={table.id}
              table={table}
              reservedFor={expected.get(table.id)}
              selected={isSeating && table.id === chosenId}
              onPress={() => {
                // Further taps are ignored while a check-in is under way, or a second table could
                // be requested for the same party.
                if (isSeating) return;
                setChosenId(table.id);
                onChoose(table.id);
              }}
            />
          ))}
        </TableColumns>
      </StateView>
    </FormSheet>
  );
}
