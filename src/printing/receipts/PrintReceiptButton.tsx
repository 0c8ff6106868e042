/*
 * Draws a button that prints an order's receipt and looks busy meanwhile, or draws nothing for
 * users who may not reprint.
 */
import { useCan } from '@/core/permissions/grants';
import { Button } from '@/ui';
import { usePrintReceipt } from './usePrintReceipt';

export function PrintReceiptButton({ orderId }: { orderId: string }) {
  const canPrint = useCan('POS_REPRINT_RECEIPT');
  const { print, isPrinting } = usePrintReceipt();
  // Stands below both hooks, since React needs them called in the same order at every render.
  if (!canPrint) return null;
  return (
    <Button
      title={isPrinting ? 'Imprimiendo…' : 'Imprimir comprobante'}
      variant="secondary"
      loading={isPrinting}
      onPress={() => void print(orderId)}
    />
  );
}
