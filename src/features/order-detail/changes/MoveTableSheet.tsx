/*
 * Lets someone pick a free table and moves one order to it. `useMoveTable` holds the search, the
 * choice and the write, while the components here only lay out its state. A press on a row
 * chooses, and the footer button does the move. A problem is shown above the list and leaves the
 * sheet open for another try.
 */
import { StyleSheet, View } from 'react-native';
import { Button, Callout, FormSheet, ListSearchField, SheetFooter, StateView, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { FreeTableRow } from './FreeTableRow';
import { type OrderToMove, useMoveTable } from './useMoveTable';

type MoveTableSheetProps = OrderToMove & { onMoved: () => void; onClose: () => void };

export function MoveTableSheet({ onMoved, onClose, ...order }: MoveTableSheetProps) {
  // Runs after a confirmed move, and also when an attempt whose answer was lost later turns out to
  // have worked. The sheet may thus close without a new press.
  const state = useMoveTable(order, () => {
    onMoved();
    onClose();
  });
  const { currentTable, chosen, isMoving, problem } = state;
  // For the header only. The hook has its own fallback, 'Orden', for the toast.
  const label = order.orderLabel ?? 'Orden seleccionada';
  return (
    <FormSheet
      fullScreen
      title="Mover orden de mesa"
      description={currentTable ? `${label} · Mesa ${currentTable.code}` : label}
      onClose={() => !isMoving && onClose()}
      // What went wrong stands above the tables.
      scrollResetKey={problem?.title ?? ''}
      headerAccessory={
        <View style={styles.search}>
          <ListSearchField
            label="Buscar mesa o salón"
            text={state.search}
            onChange={state.setSearch}
          />
        </View>
      }
      footer={
        <View style={styles.footer}>
          <SheetFooter>
            <Button
              title={chosen ? `Mover a mesa ${chosen.code}` : 'Elegí una mesa'}
              loading={isMoving}
              disabled={!state.canMove}
              onPress={state.move}
            />
          </SheetFooter>
        </View>
      }
    >
      {problem ? <Callout variant="warning" {...problem} /> : null}
      <Text variant="caption" tone="muted">
        Se mueve solo esta orden. Los demás pedidos permanecen en su mesa.
      </Text>
      <FreeTables state={state} />
      <Text variant="caption" tone="muted">
        Solo mesas libres de esta sucursal, sin pedidos, reservas, limpieza ni uniones.
      </Text>
    </FormSheet>
  );
}

/**
 * Takes the hook's whole state. Permission is checked first because the tables aren't asked for
 * without it, and the list would then tell of missing tables instead of a missing right.
 */
function FreeTables({ state }: { state: ReturnType<typeof useMoveTable> }) {
  // `chosen` comes from all the free tables, `shown` only from those that match the search. A
  // search can therefore hide the chosen row while the footer still names that table and can move
  // to it.
  const { shown, chosen, isMoving, choose } = state;
  if (!state.isAllowed) {
    return (
      <Callout
        variant="warning"
        title="Sin permiso"
        description="Tu rol no permite mover órdenes."
      />
    );
  }
  // Loading and error cover both the tables and the open orders, as a table counts as free only
  // when both are known. A search of only spaces gets the general empty text.
  return (
    <StateView
      loading={state.isLoading}
      error={state.isError}
      errorLabel="No se pudo verificar la disponibilidad de las mesas."
      onRetry={state.retry}
      empty={shown.length === 0}
      emptyLabel={
        state.search.trim()
          ? 'No hay mesas disponibles con esa búsqueda.'
          : 'No hay mesas disponibles para mover esta orden.'
      }
    >
      <View role="radiogroup" aria-label="Elegí una mesa disponible" style={styles.tables}>
        <Text variant="label" tone="muted">
          Elegí una mesa disponible
        </Text>
        {shown.map((table) => (
          <FreeTableRow
            key={table.id}
            table={table}
            reservedFor={state.expected.get(table.id)}
            isChosen={table.id === chosen?.id}
            disabled={isMoving}
            onPress={() => choose(table.id)}
          />
        ))}
      </View>
    </StateView>
  );
}

const styles = StyleSheet.create({
  search: { paddingHorizontal: space.lg, paddingBottom: space.sm },
  footer: { paddingHorizontal: space.lg },
  tables: { gap: space.sm },
});
