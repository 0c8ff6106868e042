/*
 * Shows how the printing station is doing: connection, service, printing under way, last print,
 * push registration and last problem. It only reads, from the listener's status and from the push
 * state, and renders anew as they change. The dot for the service appears only where the platform
 * has a foregroundService, and the problem stands in a callout below the box.
 */
import BellRing from 'lucide-react-native/icons/bell-ring';
import { StyleSheet, View } from 'react-native';
import { formatDateTime } from '@/core/dates/dates';
import { foregroundService } from '@/platform/foregroundService';
import { usePushState } from '@/printing/push/pushRegistration';
import {
  type ListenerStatus,
  lastProblem,
  useListenerStatus,
} from '@/printing/station/listenerStatus';
import { Callout, Text } from '@/ui';
import { colors, radius, space } from '@/ui/tokens';

/**
 * One line for each push status. Null hides the whole row, icon included, so `idle` and
 * `unsupported` show nothing.
 */
const PUSH_LINES = {
  idle: null,
  unsupported: null,
  registered: 'Avisos de nuevos pedidos registrados en este equipo',
  denied: 'Sin permiso de notificaciones: no avisa con la app cerrada',
  unavailable: 'El servidor rechazó el registro para el aviso por push',
  error: 'No se pudo registrar para el aviso por push',
};

/** Whether the station hears of new jobs, and how the last ones went. */
export function StationActivity() {
  const status = useListenerStatus();
  // Empty-handed when nothing has gone wrong, and then the callout is left out.
  const problem = lastProblem(status);
  const push = usePushState().status;
  // Only a finished registration is shown in green. The others, failures among them, stay faint;
  // the warning colour is kept for the dots and the callout.
  const pushTone = push === 'registered' ? 'success' : 'faint';
  return (
    <>
      <View style={styles.box}>
        <View style={styles.states}>
          <State isGood={status.socketConnected} good="Conectado" bad="Reconectando…" />
          {foregroundService && (
            <State isGood={status.serviceRunning} good="Servicio activo" bad="Servicio detenido" />
          )}
          {status.phase === 'draining' && <Dot color={colors.accent} label="Imprimiendo…" />}
        </View>
        <Text variant="caption" tone="muted">
          {lastPrint(status)}
        </Text>
        {PUSH_LINES[push] && (
          <View style={styles.push}>
            <BellRing size={14} color={colors[pushTone === 'success' ? 'success' : 'textFaint']} />
            <Text variant="caption" tone={pushTone} style={styles.pushText}>
              {PUSH_LINES[push]}
            </Text>
          </View>
        )}
      </View>
      {problem && <Callout variant="warning" title="Último problema" description={problem} />}
    </>
  );
}

/**
 * A two-way state as a coloured dot. The bad side is a warning, not a danger, as with
 * "Reconectando…".
 */
const State = ({ isGood, good, bad }: { isGood: boolean; good: string; bad: string }) => (
  <Dot color={isGood ? colors.success : colors.warning} label={isGood ? good : bad} />
);

const Dot = ({ color, label }: { color: string; label: string }) => (
  <View style={styles.state}>
    <View style={[styles.dot, { backgroundColor: color }]} />
    <Text variant="caption">{label}</Text>
  </View>
);

/**
 * Sums up the last print in one line. Before the first one it tells a connected station without
 * orders from one still waiting for its connection.
 */
function lastPrint(status: ListenerStatus): string {
  const { lastPrintedAt, lastPrintedLabel, printedCount, socketConnected } = status;
  // Compared with null, so a time of 0 would still count as a print.
  if (lastPrintedAt === null) {
    return socketConnected ? 'Todavía no entró ningún pedido.' : 'Esperando conexión…';
  }
  // One gives "1 impresión", two give "2 impresiones".
  const count = `${printedCount} ${printedCount === 1 ? 'impresión' : 'impresiones'}`;
  const time = formatDateTime(lastPrintedAt);
  // Reads as label, time and count, for example "Ticket cliente", the formatted time and "1
  // impresión" with dots between.
  return [lastPrintedLabel, time, count].join(' · ');
}

/**
 * An 8 by 8 box with the pill radius makes the round dot. `pushText` takes the rest of the row, so
 * a long line wraps beside the bell instead of running past the edge.
 */
const styles = StyleSheet.create({
  box: { gap: space.sm, padding: space.md, borderRadius: radius.md, backgroundColor: colors.field },
  states: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.lg, rowGap: space.xs },
  state: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  dot: { width: 8, height: 8, borderRadius: radius.pill },
  push: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  pushText: { flex: 1 },
});
