import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { refresh } from '@/core/cache/refresh';
import { ooKeys } from '@/domain/orders/online/onlineOrderQueries';
import { useOrder } from '@/domain/orders/orderQueries';
import type { PosOrder } from '@/domain/orders/types';
import { ScannedOrderChargeSheet } from '../pickup-review/ScannedOrderChargeSheet';

type ChargeOnlineOrderSheetProps = { posOrderId: string; onClose: () => void };

/** Charges what is left to pay of an accepted order. */
export function ChargeOnlineOrderSheet({ posOrderId, onClose }: ChargeOnlineOrderSheetProps) {
  const { data: sale } = useOrder(posOrderId);
  return sale ? <ChargeSale sale={sale} onClose={onClose} /> : null;
}

function ChargeSale({ sale, onClose }: { sale: PosOrder; onClose: () => void }) {
  const client = useQueryClient();
  // Once it is paid, nothing is left to pay, while the sheet still says what was.
  const [saleToCharge] = useState(sale);
  return (
    <ScannedOrderChargeSheet
      scannedOrder={saleToCharge}
      onDismiss={() => {
        refresh(client, ooKeys.all);
        onClose();
      }}
    />
  );
}
