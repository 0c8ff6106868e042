import X from 'lucide-react-native/icons/x';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ALL_ZONE } from '@/domain/room/tables/tableZones';
import type { DiningTable } from '@/domain/room/tables/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import { Button, Card, ScanCameraSheet, Text } from '@/ui';
import { Pressable } from '@/ui/motion/Pressable';
import { colors, font, space } from '@/ui/tokens';
import { TableChoice } from './TableChoice';
import { useTableScan } from './useTableScan';

/** The table of who eats here: picked from the list, or by the code that lies on it. */
export function CartTablePicker() {
  const tableId = useActiveOrderStore((cart) => cart.tableId);
  const tableLabel = useActiveOrderStore((cart) => cart.tableLabel);
  const setTable = useActiveOrderStore((cart) => cart.setTable);
  const [isExpanded, setExpanded] = useState(false);
  const [zone, setZone] = useState(ALL_ZONE);
  function choose({ id, code, area }: DiningTable) {
    setTable(id, code);
    setZone(area || ALL_ZONE);
    setExpanded(false);
  }
  const scan = useTableScan(choose);
  return (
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
          <Pressable
            role="button"
            aria-label="Quitar mesa de la orden"
            onPress={() => setTable(null)}
            style={({ pressed }) => [styles.remove, pressed && styles.pressed]}
          >
            <X size={18} color={colors.textMuted} />
          </Pressable>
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
  );
}

function toggleTitle(isExpanded: boolean, hasTable: boolean) {
  if (isExpanded) return 'Cerrar';
  return hasTable ? 'Cambiar' : 'Elegir';
}

const styles = StyleSheet.create({
  card: { gap: space.md },
  header: { flexDirection: 'row', alignItems: 'center', gap: space.sm },
  texts: { flex: 1, gap: 2 },
  title: { fontWeight: font.weight.bold },
  remove: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
    backgroundColor: 'rgba(255,255,255,0.06)',
  },
  pressed: { opacity: 0.7 },
});
