import { addToast } from '@/core/notices/addToast';
import { onSentToKitchen } from '@/domain/orders/sentToKitchen';
import type { PosOrder } from '@/domain/orders/types';
import { setTicketHandOn } from '@/domain/sales/offline-queue/handOnTicket';
import { setPaperRecord } from '@/domain/sales/offline-queue/tellCooks';
import { settingsAt } from '../places/settingsAt';
import { bringSoon } from './bringSoon';
import { dishesOnPaper } from './ticketRecords';

/** For start-up: the kitchen hears also of what waited for the network, or for a review. */
export function prepareKitchenTickets() {
  setTicketHandOn(({ id, tenantId, branchId, createdAt, dishes, tableLabel }, orderId) =>
    bringSoon({
      id,
      orderId,
      dishes,
      tableLabel,
      soldAt: createdAt,
      isLate: true,
      ...(tenantId && { tenantId }),
      ...(branchId && { branchId }),
    }),
  );
  setPaperRecord(dishesOnPaper);
  onSentToKitchen((...sent) => void tellOfReviewed(...sent).catch(() => undefined));
}

/** Without a review, its ticket was printed when it was taken. */
async function tellOfReviewed(
  { id, locationId }: PosOrder,
  { mayBeOfOthers }: { mayBeOfOthers: boolean },
) {
  // Somebody may have switched it off, or chosen another printer, while the order waited.
  const settings = await settingsAt(locationId, 0);
  if (!settings?.requiresReviewBeforeFulfillment) return;
  const print = () => bringSoon({ id: `${id}/reviewed`, orderId: id, branchId: locationId });
  if (mayBeOfOthers) tellSentBefore(() => void print());
  else await print();
}

/** Whoever was first has printed its ticket, and the dishes must not be cooked twice. */
const tellSentBefore = (print: () => void) =>
  addToast({
    title: 'El pedido ya estaba enviado a cocina',
    description: 'Si la comanda no salió, imprimila.',
    color: 'info',
    action: { label: 'Imprimir comanda', onPress: print },
  });
