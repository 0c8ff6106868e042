/*
 * Lets staff pick a table by text, by zone or by starting a QR scan. `TableChoice` holds the
 * search text and hands it on trimmed to `TableList`, which reads the tables and shows a spinner,
 * a retry, an empty notice, a notice of no match or the radios. Zone and selection belong to the
 * parent, which also runs the scan behind `onScan`.
 */
import ScanLine from 'lucide-react-native/icons/scan-line';
import { useState } from 'react';
import { ActivityIndicator, ScrollView, StyleSheet, View } from 'react-native';
import { isTableMeant } from '@/domain/room/tables/joinedTables';
import { TableRadios } from '@/domain/room/tables/TableRadios';
import { visibleTables, zonesOf } from '@/domain/room/tables/tableZones';
import type { DiningTable } from '@/domain/room/tables/types';
import { useRoomTables } from '@/domain/room/tables/useRoomTables';
import { ZoneChips } from '@/domain/room/tables/ZoneChips';
import { SearchField, Spinner, Text, useAppColor } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, radius, space } from '@/ui/tokens';

type TableChoiceProps = {
  zone: string;
  onZone: (zone: string) => void;
  selectedId: string | null;
  onChoose: (table: DiningTable) => void;
  /**
   * Blocks the scan button and puts a spinner in place of its icon, so a second tap can't start
   * another scan meanwhile.
   */
  isPreparingScan: boolean;
  onScan: () => void;
};

/**
 * The two scan props stay here and the rest goes on to `TableList` as it came, which is why its
 * props are derived from these with `Omit`.
 */
export function TableChoice({ isPreparingScan, onScan, ...list }: TableChoiceProps) {
  const appColor = useAppColor();
  // Kept as typed, because trimming here would swallow a space before the next word could follow.
  // The list gets the trimmed copy.
  const [search, setSearch] = useState('');
  return (
    <>
      <View style={styles.find}>
        <View style={styles.search}>
          <SearchField
            accessibilityLabel="Buscar mesa por número o zona"
            placeholder="Número o zona"
            focusColor={appColor}
            value={search}
            onChangeText={setSearch}
          />
        </View>
        <Pressable
          role="button"
          aria-label="Escanear QR para asignar una mesa"
          aria-busy={isPreparingScan}
          aria-disabled={isPreparingScan}
          disabled={isPreparingScan}
          onPress={onScan}
          style={({ pressed }) => [styles.scan, pressed && styles.pressed]}
        >
          {isPreparingScan ? (
            <ActivityIndicator color={colors.text} />
          ) : (
            <ScanLine size={22} color={colors.text} />
          )}
        </Pressable>
      </View>
      <TableList {...list} search={search.trim()} />
    </>
  );
}

type TableListProps = Omit<TableChoiceProps, 'isPreparingScan' | 'onScan'> & { search: string };

function TableList({ zone, onZone, selectedId, onChoose, search }: TableListProps) {
  const { tables, tablesQ } = useRoomTables();
  if (tablesQ.isLoading) return <Spinner color={colors.text} />;
  // Comes after the loading check, or the retry would show while the tables are still on their
  // way.
  if (!tables) {
    return (
      <Pressable
        role="button"
        onPress={() => void tablesQ.refetch()}
        style={({ pressed }) => [styles.retry, pressed && styles.pressed]}
      >
        <Text style={{ color: colors.warning }}>
          No se cargaron las mesas. Tocá para reintentar.
        </Text>
      </Pressable>
    );
  }
  // Asked before anything is filtered, so a branch without tables isn't told that its search found
  // nothing.
  if (tables.length === 0) {
    return <Text tone="muted">Todavía no hay mesas configuradas en esta sucursal.</Text>;
  }
  // The chips are built from `tables` and not from `found`, so choosing one zone doesn't take the
  // others away.
  const found = visibleTables(tables, zone).filter((table) => isTableMeant(table, search));
  return (
    <>
      {search ? null : (
        <ZoneChips
          zones={zonesOf(tables)}
          zone={zone}
          onChange={onZone}
          background={colors.surface}
        />
      )}
      {found.length === 0 ? (
        <Text tone="muted" aria-live="polite">
          No encontré una mesa con ese número o zona.
        </Text>
      ) : (
        <ScrollView nestedScrollEnabled keyboardShouldPersistTaps="handled" style={styles.list}>
          <TableRadios
            label="Mesas disponibles"
            tables={found}
            selectedId={selectedId}
            onChoose={onChoose}
          />
        </ScrollView>
      )}
    </>
  );
}

/**
 * The list scrolls by itself once it is taller than 184, so many tables don't stretch what
 * surrounds it. `nestedScrollEnabled` makes that work inside another scroll view on Android.
 */
const styles = StyleSheet.create({
  find: { flexDirection: 'row', gap: space.sm },
  search: { flex: 1 },
  scan: {
    width: 52,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
    backgroundColor: 'rgba(255,255,255,0.10)',
  },
  retry: { minHeight: 44, justifyContent: 'center' },
  list: { maxHeight: 184 },
  pressed: { opacity: 0.7 },
});
