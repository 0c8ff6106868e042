/*
 * Lays out the opening-hours editor from one state object: notices first, then the time zone, then
 * a row for each day from Monday to Sunday. It keeps nothing itself. The rows report edits through
 * the state's window functions, and the changed week comes back in as `weekly`.
 */
import { View } from 'react-native';
import { Callout, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { timeZoneLabel } from '../timeZones';
import { ScheduleDayRow } from './ScheduleDayRow';
import type { OpeningHoursEditor } from './useOpeningHoursEditorState';
import { DAY_ORDER } from './week';

/** When a branch takes orders from the web, day by day. */
export function OpeningHoursEditorBody({ state }: { state: OpeningHoursEditor }) {
  // `isSaving` locks the rows as well as a missing permission does, because a finished save drops
  // the edits made so far and would take along one typed meanwhile. `meaning` has a single value,
  // so at most one of the two notices about an empty week shows.
  const { canEdit, isSaving, meaning, weekly, timeZone } = state;
  return (
    <View style={{ gap: space.lg }}>
      {canEdit ? null : (
        <Callout
          title="Solo lectura"
          description="Tu rol puede ver el horario, pero no cambiarlo."
        />
      )}
      {meaning === 'sin-horario' ? (
        <Callout
          title="Todavía no definiste horario"
          description="Sin horario, tu tienda online recibe pedidos a cualquier hora. Agregá franjas para limitar la atención."
        />
      ) : null}
      {meaning === 'cerrada-siempre' ? (
        <Callout
          variant="warning"
          title="La semana no tiene franjas"
          description="Una semana vacía no restringe los pedidos online. Agregá horarios o usá el cierre manual de la sucursal para dejar de recibir pedidos."
        />
      ) : null}
      <View style={{ gap: space.xs }}>
        <Text variant="caption" tone="muted">
          Hora local: {timeZoneLabel(timeZone)}
        </Text>
        <Text variant="caption" tone="muted">
          El turno pertenece al día en que abre. La luna agrega 20:00 → 02:00 del día siguiente;
          después podés ajustar las horas.
        </Text>
      </View>
      {DAY_ORDER.map((day) => (
        <ScheduleDayRow
          key={day}
          day={day}
          weekly={weekly}
          editable={canEdit && !isSaving}
          onAdd={state.addWindow}
          onChange={state.setWindow}
          onRemove={state.removeWindow}
        />
      ))}
    </View>
  );
}
