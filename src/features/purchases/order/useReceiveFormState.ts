import { useState } from 'react';
import { mayBeDone } from '@/core/errors/failedWrite';
import { useSheetWrites } from '@/core/writes/useSheetWrites';
import { useReceivePurchaseOrder } from '@/domain/stock/purchases/purchaseOrderWrites';
import type { PurchaseOrder, ReceivePurchaseOrderDto } from '@/domain/stock/purchases/types';
import { randomIds } from '@/platform/randomId';
import { sendExplained } from '../sendExplained';
import { expectedQuantities, ofOpenLines, readDelivery } from './receiving';

const REFUSALS = {
  409: 'La orden cambió mientras tanto. Revisá lo pendiente y probá de nuevo.',
};

export function useReceiveFormState({ id, items: lines = [] }: PurchaseOrder, onClose: () => void) {
  const [typed, setTyped] = useState(() => expectedQuantities(lines));
  /** What the server knows this delivery by, until somebody changes it. */
  const [offlineId, setOfflineId] = useState(randomIds.create);
  /** What may be booked already: pressed again unchanged, it is asked about, and not held against what is pending. */
  const [unheard, setUnheard] = useState<ReceivePurchaseOrderDto['items'] | null>(null);
  /** What the first attempt goes by: the order may be brought up to date while somebody counts. */
  const [opened, setOpened] = useState<typeof lines | null>(lines);
  const { mutateAsync: receive } = useReceivePurchaseOrder(id);
  const sheet = useSheetWrites(onClose);
  const quantities = unheard || sheet.isRunning ? typed : ofOpenLines(lines, typed);

  return {
    lines,
    quantities,
    failure: sheet.failure,
    isRunning: sheet.isRunning,
    changeQty(lineId: string, quantity: string) {
      setTyped({ ...quantities, [lineId]: quantity });
      setOfflineId(randomIds.create());
      setUnheard(null);
      sheet.refuse(null);
    },
    submit() {
      const goods = unheard ?? readDelivery(lines, quantities);
      if (typeof goods === 'string') return sheet.refuse(goods);
      const seen = opened ?? lines;
      setOpened(null);
      const send = () =>
        receive({ items: goods, offlineId, seen }).catch((error) => {
          setUnheard(mayBeDone(error) ? goods : null);
          throw error;
        });
      void sendExplained(sheet, send, {
        doneText: 'Recepción registrada',
        refusals: REFUSALS,
        startAnother() {
          setTyped({});
          // The server would answer the same again with the delivery that it has.
          setOfflineId(randomIds.create());
        },
      });
    },
  };
}
