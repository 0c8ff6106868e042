import { useState } from 'react';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { useReceivePurchaseOrder } from '@/domain/stock/purchases/purchaseOrderWrites';
import type { PurchaseOrder } from '@/domain/stock/purchases/types';
import { randomIds } from '@/platform/randomId';
import { sendExplained } from '../sendExplained';
import { expectedQuantities, readDelivery } from './receiving';

const REFUSALS = {
  409: 'La orden cambió mientras tanto. Revisá lo pendiente y probá de nuevo.',
};

export function useReceiveFormState({ id, items: lines = [] }: PurchaseOrder, onClose: () => void) {
  const [quantities, setQuantities] = useState(() => expectedQuantities(lines));
  /** What the server knows this delivery by, until somebody changes it. */
  const [offlineId, setOfflineId] = useState(randomIds.create);
  /** What the first attempt goes by: the order may be brought up to date while somebody counts. */
  const [opened, setOpened] = useState<typeof lines | null>(lines);
  const { mutateAsync: receive } = useReceivePurchaseOrder(id);
  const sheet = useSheetWrites(onClose);

  return {
    lines,
    quantities,
    failure: sheet.failure,
    isRunning: sheet.isRunning,
    changeQty(lineId: string, quantity: string) {
      setQuantities((before) => ({ ...before, [lineId]: quantity }));
      setOfflineId(randomIds.create());
      sheet.refuse(null);
    },
    submit() {
      const goods = readDelivery(lines, quantities);
      if (typeof goods === 'string') return sheet.refuse(goods);
      const seen = opened ?? lines;
      setOpened(null);
      void sendExplained(sheet, () => receive({ items: goods, offlineId, seen }), {
        doneText: 'Recepción registrada',
        refusals: REFUSALS,
      });
    },
  };
}
