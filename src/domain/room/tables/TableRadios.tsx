/*
 * Offers tables as a radio group, and passes each chip the text of the reservation expected there
 * within a usual stay. The parent holds the choice.
 */
import { USUAL_STAY } from '../reservations/expectedMeanwhile';
import { useExpectedMeanwhile } from '../reservations/useExpectedMeanwhile';
import { TableChip } from './TableChip';
import { TableColumns } from './TableColumns';
import { useTables } from './tableQueries';
import type { DiningTable } from './types';

type TableRadiosProps = {
  label: string;
  tables: readonly DiningTable[];
  selectedId: string | null;
  onChoose: (table: DiningTable) => void;
};

/** Tables for guests who have reserved none: one that others come for soon says so. */
export function TableRadios({ label, tables, selectedId, onChoose }: TableRadiosProps) {
  // The lookup gets all tables, as `tables` may be just a part of them. A table without an entry
  // gets undefined, and its chip shows the status.
  const { data: all } = useTables();
  const expected = useExpectedMeanwhile(USUAL_STAY, all);
  return (
    <TableColumns label={label}>
      {tables.map((table) => (
        <TableChip
          key={table.id}
          table={table}
          reservedFor={expected.get(table.id)}
          selected={table.id === selectedId}
          onPress={() => onChoose(table)}
        />
      ))}
    </TableColumns>
  );
}
