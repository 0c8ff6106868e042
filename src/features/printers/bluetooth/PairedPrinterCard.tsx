/*
 * Puts together the card of one paired printer: head, actions, roles, roll width, station and its
 * link to a registered printer. The card stores nothing; changes go out through the callbacks, and
 * the new values come back as props. Much of it is about explaining where tickets go, since a link
 * can overrule what is marked or typed here. For that, linkHint picks one sentence from the link,
 * the roles and the registered printers.
 */
import { StyleSheet, View } from 'react-native';
import type { ConnectionStatus } from '@/printing/paired-printers/createConnectionMonitor';
import type { ThermalPrinter } from '@/printing/transport/ThermalPrinter';
import { Card, ChipGroup, Select, Text } from '@/ui';
import { colors, space, withAlpha } from '@/ui/tokens';
import { OtherBranchNote } from './OtherBranchNote';
import { PairedPrinterActions } from './PairedPrinterActions';
import { PairedPrinterHead } from './PairedPrinterHead';
import { RolePill } from './RolePill';
import { colsOf, ROLL_WIDTHS, rollValue } from './rollWidths';
import { StationField } from './StationField';

type BackendPrinters = readonly { value: string; label: string }[];

type PairedPrinterCardProps = {
  printer: ThermalPrinter;
  /**
   * The two roles don't exclude each other: one printer can have both.
   */
  isReceipt: boolean;
  isKitchen: boolean;
  /** Prints the kitchen's tickets because no printer has that role. */
  isKitchenFallback?: boolean;
  /** The printer here that prints them all the same: its link counts for more. */
  kitchenGoesTo?: string;
  /** Stands in another branch than this one. */
  isAway?: boolean;
  /**
   * Props without a default, from here on, reach the children through the rest object "card".
   */
  status: ConnectionStatus;
  bleAvailable: boolean;
  /** Something is on its way to the printer. */
  isSending?: boolean;
  stationDuplicated?: boolean;
  /** The printer that gets its dishes all the same. */
  stationGoesTo?: string;
  /** The registered printers that it can be linked to, once they are known. */
  backendPrinters?: BackendPrinters;
  /**
   * Tells a list that is still on its way from one that failed to load; backendPrinters is
   * undefined in both cases.
   */
  loadsBackendPrinters?: boolean;
  /** This device takes what others have queued. */
  printsForOthers?: boolean;
  onConnect: () => void;
  onDisconnect: () => void;
  onTest: () => void;
  onKickDrawer: () => void;
  onRemove: () => void;
  onRename: (name: string) => void;
  onSetReceipt: () => void;
  onToggleKitchen: () => void;
  /**
   * Gets columns, not the string of the chip: the card converts with colsOf before it calls this.
   */
  onSetCols: (cols: ThermalPrinter['cols']) => void;
  onSetStation: (station: string) => void;
  /** Without it no link is offered. */
  onSetPrinterId?: (printerId: string | null) => void;
};

/** One printer of this device: its connection, and what it prints. */
export function PairedPrinterCard({
  printer,
  isReceipt,
  isKitchen,
  isKitchenFallback = false,
  kitchenGoesTo,
  isAway = false,
  isSending = false,
  stationDuplicated = false,
  stationGoesTo,
  backendPrinters,
  loadsBackendPrinters = false,
  printsForOthers = false,
  onSetPrinterId,
  ...card
}: PairedPrinterCardProps) {
  // Nothing comes of one that was deleted.
  const isGone = !isAway && backendPrinters?.every(({ value }) => value !== printer.printerId);
  // Used for the hint alone; the select still gets the stored id. With a list of "a" and "b", a
  // link to "c" is explained as if there were none. A list that isn't known yet proves nothing, so
  // the link stands, while an empty list means that no link holds. A printer of another branch
  // isn't judged by this list.
  const linked = isGone ? { ...printer, printerId: undefined } : printer;
  // The accent marks a chosen role. A printer that is merely the kitchen's fallback keeps the
  // plain border, although its pill "Cocina (por defecto)" shows as active.
  return (
    <Card style={[styles.card, (isReceipt || isKitchen) && styles.inUse]}>
      <PairedPrinterHead
        printer={printer}
        status={card.status}
        onRename={card.onRename}
        onRemove={card.onRemove}
      />
      {isAway ? <OtherBranchNote branchId={printer.branchId} /> : null}
      <PairedPrinterActions
        status={card.status}
        bleAvailable={card.bleAvailable}
        hasDrawer={isReceipt}
        isSending={isSending}
        onConnect={card.onConnect}
        onDisconnect={card.onDisconnect}
        onTest={card.onTest}
        onKickDrawer={card.onKickDrawer}
      />
      <View role="group" aria-label="Usar para" style={styles.group}>
        <Text variant="label" tone="muted">
          Usar para
        </Text>
        <View style={styles.roles}>
          <RolePill label="Recibo" active={isReceipt} onPress={card.onSetReceipt} />
          <RolePill
            label={isKitchenFallback ? 'Cocina (por defecto)' : 'Cocina'}
            active={isKitchen || isKitchenFallback}
            onPress={card.onToggleKitchen}
          />
        </View>
      </View>
      <ChipGroup
        label="Ancho del rollo"
        value={rollValue(printer.cols)}
        options={ROLL_WIDTHS}
        onChange={(value) => card.onSetCols(colsOf(value))}
      />
      <StationField
        station={printer.station}
        isDuplicated={stationDuplicated}
        goesTo={stationGoesTo}
        onSave={card.onSetStation}
      />
      {onSetPrinterId && (
        <View style={styles.group}>
          <Select
            label="Impresora del sistema"
            value={printer.printerId}
            options={backendPrinters ?? []}
            placeholder={loadsBackendPrinters ? 'Cargando…' : withoutLink(backendPrinters)}
            allowClear
            onChange={onSetPrinterId}
          />
          <Text variant="caption" tone="muted">
            {linkHint(linked, { isKitchen, kitchenGoesTo, printsForOthers, backendPrinters })}
          </Text>
        </View>
      )}
    </Card>
  );
}

/**
 * The placeholder once loading is over: no list means that it failed, an empty one that nothing is
 * registered, and otherwise the printer just has no link.
 */
function withoutLink(backendPrinters: BackendPrinters | undefined) {
  if (!backendPrinters) return 'No se pudieron cargar las impresoras';
  return backendPrinters.length > 0 ? 'Sin vincular' : 'No hay impresoras configuradas';
}

/**
 * The order of the checks matters: a valid link comes first, then another printer here that takes
 * the kitchen's tickets, then a registered printer known to be a different one. What remains is
 * the plain invitation to link.
 */
function linkHint(
  { printerId, notPrinterId }: ThermalPrinter,
  {
    isKitchen,
    kitchenGoesTo,
    printsForOthers,
    backendPrinters = [],
  }: Pick<
    PairedPrinterCardProps,
    'isKitchen' | 'kitchenGoesTo' | 'printsForOthers' | 'backendPrinters'
  >,
) {
  // A link alone covers what is ordered on this device. Jobs queued by others arrive only if the
  // device also prints for them, so the text names the switch for that.
  if (printerId) {
    return printsForOthers
      ? 'Recibe los trabajos que encola el servidor para esta impresora.'
      : 'Imprime lo que se pide en este equipo. Para recibir también lo de otros, activá «Imprimir automáticamente en este teléfono».';
  }
  if (kitchenGoesTo) {
    return `Las comandas salen en «${kitchenGoesTo}», que está vinculada. Si esta la reemplaza, vinculala.`;
  }
  // The id is looked up in the current list, so one that was deleted since, or a list that hasn't
  // loaded, leads to the general advice.
  const other = backendPrinters.find(({ value }) => value === notPrinterId);
  if (!other) return 'Vinculala para recibir pedidos online en segundo plano.';
  // With the kitchen role this printer still gets dishes whose station has no printer; without it
  // the tickets go to the other device. Saying the same in both cases would mislead the cooks.
  return isKitchen
    ? `«${other.label}» está en otro equipo. Acá salen los platos cuya estación no tiene impresora. Si es esta, vinculala.`
    : `«${other.label}» está en otro equipo: sus comandas van para allá. Si es esta, vinculala.`;
}

/**
 * Both accents are nearly transparent, so the text on the card stays readable in either state.
 */
const styles = StyleSheet.create({
  card: { gap: space.lg, borderWidth: 1, borderColor: colors.border },
  inUse: {
    borderColor: withAlpha(colors.accent, 0.4),
    backgroundColor: withAlpha(colors.accent, 0.07),
  },
  group: { gap: space.sm },
  roles: { flexDirection: 'row', gap: space.sm },
});
