/*
 * Lets people choose a paper and send it to a network printer of the business. The printers come
 * from a query and pass through networkPrinters; a press goes through usePrintNetwork, which lets
 * one sending run at a time and tells of the outcome itself. The sheet only waits for that and
 * closes.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useCan } from '@/core/permissions/grants';
import { useIsMounted } from '@/core/timing/useIsMounted';
import type { PaperKind } from '@/printing/print-jobs/jobTypes';
import type { BackendPrinter } from '@/printing/server-printers/BackendPrinter';
import { usePrinters } from '@/printing/server-printers/printerQueries';
import { Button, PosBottomSheet, Segmented, SkeletonList, Text } from '@/ui';
import { space } from '@/ui/tokens';
import { networkPrinters } from './networkPrinters';
import { usePrintNetwork } from './usePrintNetwork';

/**
 * The const assertion keeps the value a literal that fits PaperKind, where a plain object would
 * widen it to string.
 */
const RECEIPT = { value: 'receipt', label: 'Comprobante' } as const;
const KITCHEN = { value: 'kitchen', label: 'Comanda' } as const;

type NetworkPrintSheetProps = { orderId: string; onClose: () => void };

/** Draw it while it is open. */
export function NetworkPrintSheet({ orderId, onClose }: NetworkPrintSheetProps) {
  // It starts with the receipt, which is offered to everybody; the kitchen ticket takes a
  // permission.
  const [kind, setKind] = useState<PaperKind>('receipt');
  const canPrintForKitchen = useCan('POS_REPRINT_KITCHEN_TICKET');
  // The empty default lets the filter run before the first answer, and isLoading keeps that moment
  // from reading as a business without printers.
  const { data = [], isLoading } = usePrinters();
  const { enqueue, isEnqueuing } = usePrintNetwork();
  const isMounted = useIsMounted();
  const printers = networkPrinters(data);

  // enqueue turns a failure into a toast and does not throw, so the sheet closes after a failure
  // as well.
  async function send(printer: BackendPrinter) {
    await enqueue(orderId, printer, kind);
    // Whoever closed it meanwhile may have opened another one.
    if (isMounted()) onClose();
  }
  return (
    <PosBottomSheet visible title="Imprimir en red" onClose={onClose}>
      <Segmented
        label="Documento"
        value={kind}
        options={canPrintForKitchen ? [RECEIPT, KITCHEN] : [RECEIPT]}
        onChange={setKind}
      />
      {isLoading ? (
        <SkeletonList rows={2} />
      ) : printers.length === 0 ? (
        <Text tone="faint" style={styles.none}>
          No hay impresoras de red configuradas. Agregalas en Ajustes › Impresoras del panel web.
        </Text>
      ) : (
        <>
          <Text variant="caption" tone="muted">
            Elegí la impresora de red:
          </Text>
          {printers.map((printer) => (
            <Button
              key={printer.id}
              title={printer.name}
              variant="secondary"
              loading={isEnqueuing}
              onPress={() => void send(printer)}
            />
          ))}
        </>
      )}
    </PosBottomSheet>
  );
}

const styles = StyleSheet.create({
  none: { textAlign: 'center', paddingVertical: space.lg },
});
