/*
 * Renders the section for registered printers from a page state that the caller hands in: a
 * heading, a sentence on where kitchen tickets go, and a StateView that is told whether to show
 * loading, an error, an empty list or the rows. Whether onOpen was passed decides if rows can be
 * pressed and if an empty list offers to add a printer. Retrying after an error needs no such
 * right, as it goes to the list's own refetch.
 */
import PrinterIcon from 'lucide-react-native/icons/printer';
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';
import { Button, RowSeparator, StateView, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { connLabel, widthLabel } from '../server/printerLabels';
import type { PrintersPageState } from '../usePrintersPageState';
import { PrinterRow } from './PrinterRow';

type RegisteredPrintersProps = {
  list: PrintersPageState;
  /** Missing for those who may only look. */
  onOpen?: (printer: BackendPrinter | 'new') => void;
};

/** The printers that the service sends jobs to, and what each one receives. */
export function RegisteredPrinters({ list, onOpen }: RegisteredPrintersProps) {
  const { items, isLoading, isError } = list;
  // Someone who may only look gets no section at all when there is nothing to list, load or
  // report. With onOpen an empty list still renders, because the button for the first printer
  // stands in its empty state.
  if (items.length === 0 && !isLoading && !isError && !onOpen) return null;
  return (
    <View style={styles.section}>
      <Text variant="label" tone="muted" role="heading">
        Impresoras registradas en Kova
      </Text>
      <Text variant="caption" tone="muted">
        {routingText(list.kitchenPrinterName)}
      </Text>
      <StateView
        loading={isLoading}
        skeletonRows={3}
        error={isError}
        errorLabel="No se pudieron cargar las impresoras."
        onRetry={list.refetch}
        empty={items.length === 0}
        emptyLabel="No hay impresoras registradas."
        emptyIcon={PrinterIcon}
        emptyAction={
          onOpen && (
            <Button title="Agregar impresora" fullWidth={false} onPress={() => onOpen('new')} />
          )
        }
      >
        <View>
          {items.map(({ printer, role }, index) => (
            <Fragment key={printer.id}>
              {index > 0 && <RowSeparator />}
              <PrinterRow
                name={printer.name}
                role={role}
                subtitle={subtitleOf(printer)}
                connectionType={printer.connectionType}
                isActive={printer.isActive}
                onPress={onOpen && (() => onOpen(printer))}
              />
            </Fragment>
          ))}
        </View>
      </StateView>
    </View>
  );
}

/**
 * Undefined and null differ here: undefined gives the sentence on stations alone, while null or an
 * empty name adds that the rest has nowhere to go. The name 'Cocina' ends the text with 'Lo que no
 * tenga estación propia sale por Cocina.'
 */
function routingText(kitchenPrinterName: string | null | undefined) {
  const stations = 'Cada comanda va a la impresora de su estación.';
  if (kitchenPrinterName === undefined) return stations;
  const rest = kitchenPrinterName
    ? `sale por ${kitchenPrinterName}`
    : 'no tiene a dónde ir: elegí una impresora de cocina en Ajustes de sucursal';
  return `${stations} Lo que no tenga estación propia ${rest}.`;
}

/**
 * Drops a missing part before joining, so a printer without a paper width shows its connection
 * label with no dot left over, and one with neither gives an empty string.
 */
const subtitleOf = ({ connectionType, paperWidth }: Partial<BackendPrinter>) =>
  [connectionType && connLabel(connectionType), paperWidth && widthLabel(paperWidth)]
    .filter(Boolean)
    .join(' · ');

const styles = StyleSheet.create({ section: { gap: space.md } });
