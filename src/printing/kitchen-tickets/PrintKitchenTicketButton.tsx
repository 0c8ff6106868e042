/*
 * Offers to print an order's kitchen ticket by hand, and shows nothing to whoever lacks the
 * permission.
 */
import { useCan } from '@/core/permissions/grants';
import { Button } from '@/ui';
import { usePrintByHand } from './usePrintByHand';

type PrintKitchenTicketButtonProps = { orderId: string; tableLabel?: string | null };

export function PrintKitchenTicketButton({ orderId, tableLabel }: PrintKitchenTicketButtonProps) {
  const canPrint = useCan('POS_REPRINT_KITCHEN_TICKET');
  const { print, isPrinting } = usePrintByHand();
  // Both hooks stand before this return, as React needs the same ones on every render.
  if (!canPrint) return null;
  return (
    <Button
      title={isPrinting ? 'Imprimiendo…' : 'Imprimir comanda'}
      variant="secondary"
      loading={isPrinting}
      onPress={() => void print(orderId, tableLabel)}
    />
  );
}
