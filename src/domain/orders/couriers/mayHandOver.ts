import type { QueryClient } from '@tanstack/react-query';
import { readInTime } from '@/core/cache/readInTime';
import { readNow } from '@/core/cache/readNow';
import { showDialog } from '@/ui';
import type { PosOrder } from '../types';
import { deliveryByOrderQuery } from './courierQueries';
import { isDeliveryAssignmentActive } from './deliveryRules';

const NOBODY = 'Nadie tiene este pedido para llevarlo.';
const UNKNOWN = 'No pudimos ver si un repartidor tiene este pedido.';

/** No courier can be given an order that counts as handed over: a delivery that nobody has is asked about. */
export async function mayHandOver(
  client: QueryClient,
  { id, diningMode }: Pick<PosOrder, 'id' | 'diningMode'>,
  action: string,
): Promise<boolean> {
  if (action !== 'deliver' || diningMode !== 'DELIVERY') return true;
  const delivery = await readInTime(readNow(client, deliveryByOrderQuery(id))).catch(
    () => undefined,
  );
  if (delivery?.courierId && isDeliveryAssignmentActive(delivery.status)) return true;
  return showDialog({
    title: '¿Entregar sin repartidor?',
    message: `${delivery === undefined ? UNKNOWN : NOBODY} Una vez entregado, ya no se le puede asignar uno.`,
    cancelLabel: 'Volver',
    confirmLabel: 'Entregar igual',
  });
}
