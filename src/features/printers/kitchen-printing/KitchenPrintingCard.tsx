/*
 * Shows whether this phone prints kitchen tickets, with which printer, and what to do next. The
 * facts, the status text and the actions to retry and reconnect come from useKitchenPrinting, and
 * the card only decides which of them to show. Those who may edit the printers get NextStep, with
 * a button to reconnect or to set up, and the others a note that an administrator has to do it.
 * Setup and advanced options are left to the caller through the two callbacks.
 */
import { StyleSheet, View } from 'react-native';
import { formatTime } from '@/core/dates/dates';
import { useCanEdit } from '@/core/permissions/accessLevels';
import { Button, Callout, Card, Text } from '@/ui';
import { colors, font, radius, space } from '@/ui/tokens';
import { useKitchenPrinting } from './useKitchenPrinting';

type KitchenPrintingCardProps = { onSetup: () => void; onAdvanced: () => void };

/**
 * Looked up by status.tone, so a new tone of the status needs its colour here.
 */
const TONES = { info: colors.accent, warning: colors.warning, success: colors.success };
/**
 * Worded to follow the printer's name, as in 'Térmica · sin conexión'. The keys are the values of
 * connectionStatus.
 */
const CONNECTION = {
  connected: 'conectada',
  connecting: 'conectando',
  disconnected: 'sin conexión',
};

/** Whether this device prints the kitchen's tickets, and the next step towards it. */
export function KitchenPrintingCard({ onSetup, onAdvanced }: KitchenPrintingCardProps) {
  // Called once and passed on to NextStep, so that both parts draw the same reading.
  const kitchen = useKitchenPrinting();
  // Decides about the next step alone: the retry button and the advanced options appear for those
  // who may not edit, too.
  const isEditor = useCanEdit('settings.printers');
  const { status, printer, lastPrint } = kitchen;
  // The blocks below depend on separate facts, so a connection error and a station error can stand
  // side by side. The status sits in a polite live region, where screen readers announce its
  // changes without cutting in.
  return (
    <Card style={styles.card}>
      <View style={styles.texts}>
        <Text variant="subtitle" role="heading">
          Comandas en este teléfono
        </Text>
        <Text variant="caption" tone="muted">
          Una configuración, desde la conexión hasta la prueba.
        </Text>
      </View>
      <View aria-live="polite" style={styles.texts}>
        <Text style={[styles.strong, { color: TONES[status.tone] }]}>{status.title}</Text>
        <Text variant="caption" tone="muted">
          {status.description}
        </Text>
      </View>
      {kitchen.retry && (
        <Button title="Reintentar" variant="secondary" size="md" onPress={kitchen.retry} />
      )}
      {printer && (
        <View style={styles.box}>
          <Text variant="caption">
            {printer.name} · {CONNECTION[kitchen.connectionStatus]}
          </Text>
          <Text variant="caption" tone="muted">
            {kitchen.destination}
          </Text>
        </View>
      )}
      {kitchen.connectionError && (
        <Callout
          variant="warning"
          title="No se pudo conectar"
          description={kitchen.connectionError}
        />
      )}
      {kitchen.stationError && (
        <Callout
          variant="warning"
          title="Último problema de impresión"
          description={kitchen.stationError}
        />
      )}
      {isEditor ? (
        <NextStep kitchen={kitchen} onSetup={onSetup} />
      ) : (
        <Text variant="caption" tone="muted">
          Un administrador debe configurar la impresión en este teléfono.
        </Text>
      )}
      {lastPrint && (
        <Text variant="caption" tone="muted">
          Último envío a la impresora: {lastPrint.label} · {formatTime(lastPrint.time)}
        </Text>
      )}
      <Button title="Opciones avanzadas" variant="ghost" size="md" onPress={onAdvanced} />
    </Card>
  );
}

/**
 * Takes its type from the hook's result, so a change there reaches NextStep without a second
 * declaration.
 */
type NextStepProps = { kitchen: ReturnType<typeof useKitchenPrinting>; onSetup: () => void };

function NextStep({ kitchen, onSetup }: NextStepProps) {
  // Both branches use it, so the main button shows progress during a connection attempt, whichever
  // of the two is on screen.
  const isConnecting = kitchen.connectionStatus === 'connecting';
  // Where reconnecting is possible it becomes the main button, and the setup stays within reach as
  // a quieter one below.
  if (kitchen.canReconnect) {
    return (
      <View style={styles.texts}>
        <Button
          title="Reconectar impresora"
          loading={isConnecting}
          disabled={kitchen.isLoading}
          onPress={kitchen.reconnect}
        />
        <Button title="Revisar configuración" variant="ghost" size="md" onPress={onSetup} />
      </View>
    );
  }
  // The title depends on whether there is a printer already, but either way the press leads to
  // onSetup.
  return (
    <Button
      title={
        kitchen.printer ? 'Completar o revisar configuración' : 'Configurar impresora de comandas'
      }
      loading={isConnecting}
      disabled={kitchen.isLoading}
      onPress={onSetup}
    />
  );
}

const styles = StyleSheet.create({
  card: { gap: space.lg },
  texts: { gap: space.xs },
  strong: { fontWeight: font.weight.bold },
  box: { gap: space.xs, padding: space.md, borderRadius: radius.md, backgroundColor: colors.field },
});
