/*
 * Shows the search field and the zone chips of the tables page, in one row or one above the other.
 * It keeps no state: both take their value from `room` and write back through its setters.
 */
import { StyleSheet, View } from 'react-native';
import { ZoneChips } from '@/domain/room/tables/ZoneChips';
import { SearchField, useAppColor } from '@/ui';
import { colors, space } from '@/ui/tokens';
import type { TablesPageState } from '../useTablesPageState';

type RoomFiltersProps = { room: TablesPageState; isOneRow: boolean };

export function RoomFilters({ room, isOneRow }: RoomFiltersProps) {
  const appColor = useAppColor();
  return (
    <View style={isOneRow ? styles.row : styles.stack}>
      <View style={isOneRow && styles.search}>
        <SearchField
          placeholder="Buscar mesa…"
          aria-label="Buscar mesa"
          autoCapitalize="none"
          clearLabel="Borrar búsqueda"
          focusColor={appColor}
          value={room.search}
          onChangeText={room.setSearch}
        />
      </View>
      <View style={isOneRow && styles.zones}>
        <ZoneChips
          zones={room.zones}
          zone={room.zone}
          onChange={room.setZone}
          background={colors.bg}
        />
      </View>
    </View>
  );
}

/**
 * The last two apply only in one row. Both parts would share the width equally, but the search
 * stops at 360: of 1000 without the gap, the chips get 640 instead of 500.
 */
const styles = StyleSheet.create({
  stack: { gap: space.sm },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  search: { flex: 1, minWidth: 196, maxWidth: 360 },
  zones: { flex: 1 },
});
