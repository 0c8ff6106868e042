/*
 * Lets the cart take one of the room's tables, or none, a zone at a time. The tables come from a
 * query, the chosen one lives in the cart, and the zone belongs to the caller.
 */
import { StyleSheet, View } from 'react-native';
import { useOptionalChoice } from '@/core/timing/useOptionalChoice';
import { TableRadios } from '@/domain/room/tables/TableRadios';
import { visibleTables, zonesOf } from '@/domain/room/tables/tableZones';
import { useRoomTables } from '@/domain/room/tables/useRoomTables';
import { ZoneChips } from '@/domain/room/tables/ZoneChips';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { SHEET_BG, Text } from '@/ui';
import { space } from '@/ui/tokens';
import type { SaveOrder } from '../useSaveOrder';

/** The cart's table, where the branch has any. */
export function TableField({ zone, setZone }: Pick<SaveOrder, 'zone' | 'setZone'>) {
  const tableId = useActiveOrderStore((cart) => cart.place.tableId);
  const { tables = [] } = useRoomTables(tableId);
  const setTable = useActiveOrderStore((cart) => cart.setTable);
  // The cart gets the id and the code together. The code is looked up among all tables, not just
  // those of the zone in sight; an id that isn't in the list leaves it undefined.
  const choose = useOptionalChoice(tableId, (id) =>
    setTable(id, tables.find((table) => table.id === id)?.code),
  );
  // Tables that haven't loaded count as none, so the field is absent until then. This return has
  // to stay below the hooks.
  if (tables.length === 0) return null;
  const shown = visibleTables(tables, zone);
  return (
    <View style={styles.field}>
      <View>
        <Text variant="label" tone="muted">
          Mesa (opcional)
        </Text>
        <Text variant="caption" tone="faint">
          Ocupada = se suma a su cuenta
        </Text>
      </View>
      <ZoneChips zones={zonesOf(tables)} zone={zone} onChange={setZone} background={SHEET_BG} />
      {shown.length === 0 ? <Text tone="muted">No hay mesas en esta zona.</Text> : null}
      <TableRadios
        label="Elegir mesa"
        tables={shown}
        selectedId={tableId}
        onChoose={({ id }) => choose(id)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: space.md },
});
