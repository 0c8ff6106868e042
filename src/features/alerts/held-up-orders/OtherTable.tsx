/*
 * Asks in a bottom sheet which table an order goes to. The chosen zone narrows the tables on
 * offer, and a press on one goes to onChoose at once, with no confirmation in between; closing is
 * left to the caller.
 */
import { useState } from 'react';
import { TableRadios } from '@/domain/room/tables/TableRadios';
import { ALL_ZONE, visibleTables, zonesOf } from '@/domain/room/tables/tableZones';
import type { DiningTable } from '@/domain/room/tables/types';
import { useRoomTables } from '@/domain/room/tables/useRoomTables';
import { ZoneChips } from '@/domain/room/tables/ZoneChips';
import { PosBottomSheet, SHEET_BG, Text } from '@/ui';

type OtherTableProps = { onClose: () => void; onChoose: (table: DiningTable) => void };

/** Where the guests of an order sit by now. */
export function OtherTable({ onClose, onChoose }: OtherTableProps) {
  // Until the tables are there, the sheet opens with an empty list.
  const { tables = [] } = useRoomTables();
  // Lives as long as the sheet is mounted.
  const [zone, setZone] = useState(ALL_ZONE);
  return (
    <PosBottomSheet visible onClose={onClose} title="¿A qué mesa va?">
      <Text variant="caption" tone="muted">
        Ocupada = se suma a su cuenta
      </Text>
      <ZoneChips zones={zonesOf(tables)} zone={zone} onChange={setZone} background={SHEET_BG} />
      <TableRadios
        label="Elegir mesa"
        tables={visibleTables(tables, zone)}
        selectedId={null}
        onChoose={onChoose}
      />
    </PosBottomSheet>
  );
}
