/*
 * Shows the search for an order by number and passes the one that is found to its caller. The hook
 * decides how a search ends: it calls act by itself for a plain single match, or fills matches
 * when people must choose or confirm, and a tap on a row then leads to the same act. Otherwise a
 * notice says why nothing came.
 */
import { StyleSheet, View } from 'react-native';
import { formatDateTime } from '@/core/dates/dates';
import { formatCLP } from '@/core/money/money';
import { useChangedJustNow } from '@/core/timing/useChangedJustNow';
import type { PosOrder } from '@/domain/orders/types';
import { Button, Callout, FormSheet, ListRow, Text, TextField } from '@/ui';
import { useFindOrder } from './useFindOrder';

type FindOrderSheetProps = { onAct: (order: PosOrder) => void; onClose: () => void };

/** Finds an open order by the number on its ticket. */
export function FindOrderSheet({ onAct, onClose }: FindOrderSheetProps) {
  // Both ways to an order end here, so the sheet closes whether the search or a tap has chosen it.
  function act(order: PosOrder) {
    onAct(order);
    onClose();
  }
  const form = useFindOrder(act);
  // The hook lists a single match only when it waits for its hand-over. Any other single one goes
  // to act without being listed.
  const isToHandOver = form.matches.length === 1;
  // It stands where "Buscar" was, which people may tap twice.
  const hasJustCome = useChangedJustNow(isToHandOver) && isToHandOver;
  return (
    <FormSheet losesNothing title="Buscar orden por N°" onClose={onClose}>
      <TextField
        label="Número de orden"
        placeholder="Ej. 42"
        keyboardType="number-pad"
        returnKeyType="search"
        submitBehavior="submit"
        autoFocus
        value={form.text}
        onChangeText={form.setText}
        onSubmitEditing={form.search}
      />
      <Button title="Buscar" loading={form.isSearching} onPress={form.search} />
      {form.notice ? (
        <View aria-live="polite">
          <Callout variant="warning" title="Sin resultados" description={form.notice} />
        </View>
      ) : null}
      {form.matches.length > 0 ? (
        <View style={hasJustCome && styles.untouchable}>
          <Text variant="caption" tone="muted">
            {isToHandOver
              ? 'Ya está pagada. Tocala para entregarla.'
              : 'Varias coincidencias — elegí una'}
          </Text>
          {form.matches.map((order) => (
            <ListRow
              key={order.id}
              title={[`#${order.orderNumber}`, order.orderName].filter(Boolean).join('  ')}
              subtitle={formatDateTime(order.createdAt)}
              value={formatCLP(order.total)}
              onPress={() => act(order)}
            />
          ))}
        </View>
      ) : null}
    </FormSheet>
  );
}

/**
 * The rows stay visible but let touches through while hasJustCome holds.
 */
const styles = StyleSheet.create({ untouchable: { pointerEvents: 'none' } });
