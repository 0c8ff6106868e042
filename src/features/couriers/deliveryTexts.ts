/*
 * Builds texts about deliveries from plain data, without any state: the page's description, an
 * order's label and the question asked before cancelling.
 */
import type { resumenReparto } from '@/domain/orders/couriers/deliveryRules';
import type { DeliveryAssignment } from '@/domain/orders/couriers/types';

/** Of the whole page: what is late comes first. */
export function describeDeliveries({ demoradas, enCurso }: ReturnType<typeof resumenReparto>) {
  // Only the first match is told: 2 demoradas among 5 enCurso gives "2 sin retirar hace rato",
  // without the 5.
  if (demoradas > 0) return `${demoradas} sin retirar hace rato`;
  if (enCurso > 0) return `${enCurso} ${enCurso === 1 ? 'entrega' : 'entregas'} en curso`;
  return 'Repartidores y entregas en curso';
}

/**
 * Null without a number, so callers can drop it or word around it.
 */
export const orderLabel = ({ orderNumber }: Pick<DeliveryAssignment, 'orderNumber'>) =>
  orderNumber ? `#${orderNumber}` : null;

export function cancelQuestion(delivery: DeliveryAssignment) {
  const { status, courierId, courierName } = delivery;
  // The id decides, not the name: a courier without a name still counts as assigned and is called
  // "este repartidor".
  if (status === 'ASSIGNED' && courierId) {
    return {
      title: `¿Cancelar la entrega de ${courierName || 'este repartidor'}?`,
      message:
        'El repartidor queda libre y el pedido vuelve a estar sin asignar. Hay que reasignarlo a mano.',
    };
  }
  const order = orderLabel(delivery);
  return {
    title: `¿Cancelar la entrega ${order ? `del pedido ${order}` : 'de este pedido'}?`,
    message:
      'Se saca de la lista de repartos disponibles. El pedido sigue abierto: hay que despacharlo de nuevo o entregarlo por otra vía.',
  };
}
