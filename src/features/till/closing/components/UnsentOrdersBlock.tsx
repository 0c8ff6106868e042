/*
 * Warns of unpaid orders that were taken on this till and still wait in the offline queue, with
 * their sum and a line for each. A button opens the sheet of offline sales, whose open state is
 * held here.
 */
import { useState } from 'react';
import { formatCLP } from '@/core/money/money';
import { useOfflineSales } from '@/domain/sales/offline-queue/decisions/useOfflineSales';
import { guestsText, unpaidSum } from '@/features/alerts/held-up-orders/heldUpTexts';
import { OfflineSalesSheet } from '@/features/alerts/OfflineSalesSheet';
import { Button, Text } from '@/ui';
import { ClosingBlock } from './ClosingBlock';

/** What guests still owe this till, and no other device knows of. */
export function UnsentOrdersBlock({ tillId }: { tillId: string }) {
  const { sales } = useOfflineSales();
  const [isOpen, setOpen] = useState(false);
  // Compared with undefined, so that an order with 0 unpaid is still listed. Entries of other
  // tills are left out.
  const orders = sales.filter((sale) => sale.unpaid !== undefined && sale.tillId === tillId);
  // The sheet stands beside the block, not in it, so it stays open when the last order leaves the
  // queue.
  return (
    <>
      {orders.length > 0 ? (
        <ClosingBlock
          title={`${orders.length} pedido(s) sin cobrar que no subieron`}
          description={`Son ${formatCLP(unpaidSum(orders))}, y solo este equipo lo sabe. Si cerrás ahora, quedan para la próxima caja.`}
        >
          {orders.map((sale) => (
            <Text key={sale.key} variant="caption">
              {`${guestsText(sale)} · ${formatCLP(sale.unpaid ?? 0)}`}
            </Text>
          ))}
          <Button title="Ver pedidos" variant="secondary" onPress={() => setOpen(true)} />
        </ClosingBlock>
      ) : null}
      {isOpen ? <OfflineSalesSheet onClose={() => setOpen(false)} /> : null}
    </>
  );
}
