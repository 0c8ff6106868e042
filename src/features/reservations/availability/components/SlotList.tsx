/*
 * Draws the slots of an availability check, or the reason why there are none. The outer component
 * settles loading, failure and emptiness, and the inner one is left with the slots, their filter
 * and the hints. Nothing is kept here: the filter and the pressed slot are written back to the
 * check, from which the next render reads them.
 */
import { router } from 'expo-router';
import { StyleSheet, View } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { pageState } from '@/shell/pages/pageQuery';
import { Button, Segmented, StateView, Text } from '@/ui';
import { EvenColumns } from '@/ui/layout/EvenColumns';
import { colors, space } from '@/ui/tokens';
import { useMissingTables } from '../../useMissingTables';
import type { AvailabilityCheck } from '../useAvailabilityCheck';
import { SLOT_WIDTH, SlotTile } from './SlotTile';

export function SlotList({ check }: { check: AvailabilityCheck }) {
  const { query, isOff, resumen } = check;
  // Decides only about the button to the settings. That reservations are off is told to people
  // without this permission, too.
  const canManage = useCan(PERMISSIONS.RESERVATION_MANAGE_AVAILABILITY);
  // A text when tables are the problem, otherwise undefined. It replaces the slots only if none is
  // free: with 12 slots and 0 free, the text is shown if there is one, and otherwise the 12 full
  // slots stay visible.
  const missingTables = useMissingTables();
  const state = pageState(query);
  return (
    <StateView
      loading={state === 'loading'}
      error={state === 'failed'}
      errorLabel="No se pudo cargar la disponibilidad."
      onRetry={() => void query.refetch()}
      empty={resumen.total === 0 || (missingTables !== undefined && resumen.libres === 0)}
      emptyLabel={
        isOff
          ? 'Las reservas están apagadas en esta sucursal, así que no se generan turnos.'
          : (missingTables ??
            'Sin turnos para esta fecha. El local no abre ese día, o todavía no tiene horarios cargados.')
      }
      emptyAction={
        isOff && canManage ? (
          <Button
            title="Ir a Configuración"
            fullWidth={false}
            onPress={() => router.navigate('/reservations/settings')}
          />
        ) : null
      }
    >
      <Slots check={check} />
    </StateView>
  );
}

function Slots({ check }: { check: AvailabilityCheck }) {
  const { resumen, partySize, timeZone, now, setSelected } = check;
  const { total, libres } = resumen;
  // Without this permission the tiles get no onPress, and the hint to tap one is left out as well.
  const canCreate = useCan(PERMISSIONS.RESERVATION_CREATE);
  return (
    <View style={styles.slots}>
      {libres === 0 ? (
        <Text variant="caption" style={{ color: colors.warning }}>
          {`Sin cupos para ${partySize} ${partySize === 1 ? 'persona' : 'personas'} en esta fecha.`}
        </Text>
      ) : null}
      {libres > 0 && libres < total ? (
        <Segmented
          label="Qué turnos mostrar"
          value={check.onlyFree ? 'free' : 'all'}
          options={[
            { value: 'all', label: `Todos (${total})` },
            { value: 'free', label: `Con lugar (${libres})` },
          ]}
          onChange={(shown) => check.setOnlyFree(shown === 'free')}
        />
      ) : null}
      {canCreate && libres > 0 ? (
        <Text variant="caption" tone="muted">
          Tocá un horario libre para crear una reserva.
        </Text>
      ) : null}
      <EvenColumns columnWidth={SLOT_WIDTH}>
        {check.visibleSlots.map((slot) => (
          <SlotTile
            key={slot.start}
            slot={slot}
            partySize={partySize}
            timeZone={timeZone}
            now={now}
            onPress={canCreate ? () => setSelected(slot) : undefined}
          />
        ))}
      </EvenColumns>
    </View>
  );
}

const styles = StyleSheet.create({
  slots: { gap: space.md },
});
