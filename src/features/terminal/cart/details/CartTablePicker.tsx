/*
 * Assigns a table to the order through a card that unfolds into a list with a scanner. Picking
 * from the list and scanning a code share one choose function, so both store the table, remember
 * its zone and fold the card. The table itself lives in the order store; only the zone and the
 * unfolded state are local.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ALL_ZONE } from '@/domain/room/tables/tableZones';
import type { DiningTable } from '@/domain/room/tables/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { Button, Card, ScanCameraSheet, Text } from '@/ui';
import { useShownWhole } from '@/ui/sheet/shownWhole';
import { font, space } from '@/ui/tokens';
import { RemoveButton } from './RemoveButton';
import { TableChoice } from './TableChoice';
import { useTableScan } from './useTableScan';

/** The table of who eats here: picked from the list, or by the code that lies on it. */
export function CartTablePicker() {
  const tableId = useActiveOrderStore((cart) => cart.place.tableId);
  const tableLabel = useActiveOrderStore((cart) => cart.place.tableLabel);
  const setTable = useActiveOrderStore((cart) => cart.setTable);
  const [isExpanded, setExpanded] = useState(false);
  // Kept outside the list, which is unmounted when the card folds, so reopening returns to the
  // same zone.
  const [zone, setZone] = useState(ALL_ZONE);
  // The table's code becomes the label shown on the order.
  function choose({ id, code, area }: DiningTable) {
    setTable(id, code);
    // A table with an empty area falls back to the zone for all, so the filter does not end up on
    // a blank zone.
    setZone(area || ALL_ZONE);
    setExpanded(false);
  }
  // The scan is told whether the card is unfolded and reports a table through the same function as
  // the list.
  const scan = useTableScan(isExpanded, choose);
  const card = useShownWhole(isExpanded);
  // The ref needs a real native view, and collapsable={false} stops Android from flattening this
  // wrapper away. The camera sheet is rendered outside the unfolded part, so folding the card does
  // not unmount it.
  return (
    <View ref={card} collapsable={false}>
      <Card style={styles.card}>
        <View style={styles.header}>
          <View style={styles.texts}>
            <Text style={styles.title}>
              {'Mesa '}
              <Text variant="caption" tone="muted">
                · opcional
              </Text>
            </Text>
            <Text variant="caption" tone="muted">
              {tableId
                ? `Asignada: ${tableLabel ?? 'mesa'}`
                : 'Podés elegirla por número o escanear su QR'}
            </Text>
          </View>
          {tableId ? (
            <RemoveButton label="Quitar mesa de la orden" onPress={() => setTable(null)} />
          ) : null}
          <Button
            title={toggleTitle(isExpanded, tableId !== null)}
            accessibilityLabel={isExpanded ? 'Cerrar selección de mesa' : 'Buscar o escanear mesa'}
            aria-expanded={isExpanded}
            variant="secondary"
            size="md"
            fullWidth={false}
            onPress={() => setExpanded(!isExpanded)}
          />
        </View>
        {isExpanded ? (
          <TableChoice
            zone={zone}
            onZone={setZone}
            selectedId={tableId}
            onChoose={choose}
            isPreparingScan={scan.isPreparing}
            onScan={scan.open}
          />
        ) : null}
        <ScanCameraSheet {...scan.camera} />
      </Card>
    </View>
  );
}

/**
 * Being unfolded outranks having a table: the button reads 'Cerrar' then, and only when folded
 * does it tell changing a table from choosing the first one.
 */
function toggleTitle(isExpanded: boolean, hasTable: boolean) {
  if (isExpanded) return 'Cerrar';
  return hasTable ? 'Cambiar' : 'Elegir';
}

const styles = StyleSheet.create({
  card: { gap: space.md },
  header: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  texts: { flex: 1, gap: 2 },
  title: { fontWeight: font.weight.bold },
});
