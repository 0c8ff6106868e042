/*
 * Heads the table's sheet with its status, its seats and its open orders, followed by the notices
 * that apply: QR orders to accept, unsent orders and a reserved mark without a booking. It works
 * all of it out from the sheet's props and keeps no state.
 */
import { StyleSheet, View } from 'react-native';
import { joinedText, tableCapacity } from '@/domain/room/tables/joinedTables';
import { tableLook } from '@/domain/room/tables/tableStatus';
import type { DiningTable } from '@/domain/room/tables/types';
import { UnsentOrders } from '@/features/alerts/UnsentOrders';
import { Callout, listSummary, Text } from '@/ui';
import { font, radius, space, withAlpha } from '@/ui/tokens';
import { OrdersToAccept } from '../qr-orders/OrdersToAccept';
import { isReservedWithoutBooking } from './isReservedWithoutBooking';
import type { TableActionSheetProps } from './TableActionSheetProps';

/** How the table is, how many it seats and what is open there. */
export function TableSummary(sheet: TableActionSheetProps) {
  const { table, secondaries, accounts, openCount, onClose } = sheet;
  // One colour serves the icon, the label and, at 14%, the tile behind the icon.
  const { label, color, icon: Glyph } = tableLook(table);
  // The joined tables are passed along, so that the seats are those of the whole group.
  const people = listSummary(tableCapacity(table, secondaries), null, 'personas', 'persona');
  // A count above zero is shown as it is. At zero, the line gives the table's own reason if it has
  // one, or else how far the reading of its accounts has got. The QR notice gets `onClose`, so
  // this sheet closes before the order's page opens. Unsent orders are looked for at the joined
  // tables too.
  return (
    <>
      <View style={styles.header}>
        <View style={[styles.tile, { backgroundColor: withAlpha(color, 0.14) }]}>
          <Glyph size={22} color={color} />
        </View>
        <View style={styles.texts}>
          <Text style={[styles.status, { color }]}>{label}</Text>
          <Text variant="caption" tone="muted">
            {`Capacidad: ${people}${table.area ? ` · ${table.area}` : ''}`}
          </Text>
          {secondaries.length > 0 ? (
            <Text variant="caption" tone="muted">
              {joinedText(secondaries)}
            </Text>
          ) : null}
          {openCount > 0 ? (
            <Text style={styles.orders}>
              {listSummary(openCount, null, 'pedidos abiertos', 'pedido abierto')}
            </Text>
          ) : (
            <Text variant="caption" tone="muted">
              {withoutOpenOrders(table) ?? NO_ORDERS[accounts]}
            </Text>
          )}
        </View>
      </View>
      <OrdersToAccept table={table} onLeave={onClose} />
      <UnsentOrders tables={[table, ...secondaries]} />
      {isReservedWithoutBooking(sheet) ? (
        <Callout
          title="Mesa marcada como reservada"
          description="No hay una reserva registrada. Podés registrar cliente y hora o cambiar el estado de la mesa."
        />
      ) : null}
    </>
  );
}

/**
 * A count of zero means no open orders only once the accounts are known; before that, or when
 * reading them failed, the text says so instead.
 */
const NO_ORDERS = {
  coming: 'Cargando sus pedidos…',
  missing: 'No se pudieron leer sus pedidos',
  known: 'Sin pedidos abiertos',
};

/** Why guests may sit there all the same. */
function withoutOpenOrders({ hasUnsentOrder, managedVisit }: DiningTable) {
  // Comes first, so a table with both an unsent order and a visit tells of the order.
  if (hasUnsentOrder) return 'Con un pedido guardado sin conexión';
  // The null lets `??` go on to the text for the state of the accounts.
  return managedVisit ? 'Con una visita abierta por QR' : null;
}

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: space.md },
  tile: {
    width: 52,
    height: 52,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.md,
  },
  texts: { flex: 1, gap: 2 },
  status: { fontWeight: font.weight.bold },
  orders: { fontWeight: font.weight.medium },
});
