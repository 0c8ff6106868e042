/*
 * Lists the printers paired with this device and connects each card to the stores and commands
 * behind it. Roles come from the store of thermal printers, the live status from the connection
 * passed in, and the answer to who really gets which dishes from the kitchen route. Cards report
 * changes by callback; these write to the store, and the list renders again from there. The
 * connection comes from outside, so that this list shows the same one as its parent.
 */
import { StyleSheet, View } from 'react-native';
import { useOptionalChoice } from '@/core/timing/useOptionalChoice';
import { normalizeStation } from '@/domain/kitchen/routing/normalizeStation';
import {
  linkThermalPrinter,
  removeThermalPrinter,
  setKitchenPrinter,
  setReceiptPrinter,
  updateThermalPrinter,
  useThermalPrinters,
} from '@/printing/paired-printers/thermalPrinters';
import { useBackendPrinterOptions } from '@/printing/paired-printers/useBackendPrinterOptions';
import type { usePrinterConnection } from '@/printing/paired-printers/usePrinterConnection';
import { useStationMode } from '@/printing/station/stationMode';
import type { ThermalPrinter } from '@/printing/transport/ThermalPrinter';
import { Text } from '@/ui';
import { space } from '@/ui/tokens';
import { useKitchenRoute } from '../kitchen-printing/useKitchenRoute';
import { PairedPrinterCard } from './PairedPrinterCard';
import { usePrinterCommands } from './usePrinterCommands';

type PairedPrintersProps = { connection: ReturnType<typeof usePrinterConnection> };

export function PairedPrinters({ connection }: PairedPrintersProps) {
  const { printers, receiptId, kitchenId } = useThermalPrinters();
  // While kitchenId is null the fallback prints for the kitchen; a press on its pill makes it the
  // chosen one.
  const toggleKitchen = useOptionalChoice(kitchenId, setKitchenPrinter);
  const commands = usePrinterCommands(connection);
  const registered = useBackendPrinterOptions();
  const { enabled: printsForOthers } = useStationMode();
  const route = useKitchenRoute();
  const { printer: inKitchen, mayTakeReceipts, whoHasStationOf, away } = route;
  // A bar in another branch has tickets of its own.
  const atHome = printers.filter(({ deviceId }) => !away.has(deviceId));
  // Names the linked kitchen printer if this one, in the same branch, has no dishes of its own.
  // With "Horno" linked and "Nueva" merely marked, the card of "Nueva" points to "Horno". Used
  // below for the marked printer alone.
  const whoTakesOver = (printer: ThermalPrinter) =>
    inKitchen?.printerId && !route.hasDishes(printer) && !away.has(printer.deviceId)
      ? inKitchen.name
      : undefined;
  return (
    <View style={styles.list}>
      <Text variant="label" tone="muted" role="heading">
        Emparejadas
      </Text>
      {printers.map((printer) => {
        const { deviceId } = printer;
        const isReceipt = deviceId === receiptId;
        const isKitchen = deviceId === kitchenId;
        // Changes this printer and no other. A key given as undefined clears that field, which is
        // how an emptied station is removed: "  " is trimmed to "" and saved as undefined.
        const change = (changes: Partial<ThermalPrinter>) =>
          updateThermalPrinter(deviceId, changes);
        // Keyed by device, so a name being edited stays with its printer when another one is
        // removed from the list.
        return (
          <PairedPrinterCard
            key={deviceId}
            printer={printer}
            isReceipt={isReceipt}
            isKitchen={isKitchen}
            isKitchenFallback={kitchenId === null && deviceId === inKitchen?.deviceId}
            kitchenGoesTo={isKitchen ? whoTakesOver(printer) : undefined}
            isAway={away.has(deviceId)}
            status={connection.statusOf(deviceId)}
            bleAvailable={connection.available}
            isSending={commands.isBusy(deviceId)}
            stationDuplicated={sharesStation(printer, atHome)}
            stationGoesTo={whoHasStationOf(printer)}
            backendPrinters={registered.options}
            loadsBackendPrinters={registered.isLoading}
            onConnect={() => commands.connect(printer)}
            onDisconnect={() => void connection.disconnect(printer).catch(() => undefined)}
            onTest={() => commands.test(printer)}
            onKickDrawer={() => commands.kickDrawer(printer)}
            onRemove={() => removeThermalPrinter(deviceId, mayTakeReceipts)}
            onRename={(name) => change({ name })}
            onSetReceipt={() => setReceiptPrinter(deviceId)}
            onToggleKitchen={() => toggleKitchen(deviceId)}
            onSetCols={(cols) => change({ cols })}
            onSetStation={(station) => change({ station: station.trim() || undefined })}
            printsForOthers={printsForOthers}
            onSetPrinterId={(printerId) => {
              // Clearing the select gives null, which finds nothing: link and declined link are
              // then both forgotten. A real choice goes through linkThermalPrinter and not through
              // change, because it concerns other printers too: the one that had the link before
              // loses it together with its station.
              const chosen = registered.find(printerId);
              if (chosen) linkThermalPrinter(deviceId, chosen);
              else change({ printerId: undefined, notPrinterId: undefined });
            }}
          />
        );
      })}
    </View>
  );
}

/**
 * Whether another printer of the list has the same station. Stations are compared normalized, so
 * "BARRA " and " barra" clash, while printers without a station never do. A printer that isn't in
 * the list, being in another branch, clashes with none. Identity is enough for the comparison, as
 * the list is filtered from the very objects being drawn.
 */
function sharesStation(printer: ThermalPrinter, printers: readonly ThermalPrinter[]) {
  const station = normalizeStation(printer.station);
  return (
    station !== null &&
    printers.includes(printer) &&
    printers.some((other) => other !== printer && normalizeStation(other.station) === station)
  );
}

const styles = StyleSheet.create({ list: { gap: space.md } });
