import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { lookNow } from '@/core/cache/lookNow';
import { extractErrorCode } from '@/core/errors/errorMessage';
import { showErrorToast } from '@/core/errors/errorToast';
import { httpStatusOf } from '@/core/errors/httpStatus';
import { unlessMissing } from '@/core/errors/unlessMissing';
import { addToast } from '@/core/notices/addToast';
import { offerLater } from '@/core/notices/offerLater';
import { useOneAtATime } from '@/core/timing/useOneAtATime';
import { canDispatchDelivery } from '@/domain/orders/couriers/canDispatchDelivery';
import { deliveryByOrderQuery } from '@/domain/orders/couriers/courierQueries';
import { hasReachedCustomer } from '@/domain/orders/couriers/hasReachedCustomer';
import { mayEndCooking } from '@/domain/orders/mayEndCooking';
import { namesOfUnits } from '@/domain/orders/namesOfUnits';
import { mayGoReversed } from '@/domain/orders/online/mayGoReversed';
import { onlineOrderLabel } from '@/domain/orders/online/onlineOrderLabel';
import { fetchOnlineOrderByToken } from '@/domain/orders/online/onlineOrderQueries';
import { isFutureScheduledOrder } from '@/domain/orders/online/scheduledOrder';
import type { OnlineOrder } from '@/domain/orders/online/types';
import { orderLabel, orderStatusLabel } from '@/domain/orders/orderLabels';
import { useTransitionOrder } from '@/domain/orders/orderQueries';
import { fetchOrderById, fetchPickupOrderByToken } from '@/domain/orders/ordersApi';
import type { OrderStatus, PosOrder } from '@/domain/orders/types';
import { watchScreen } from '@/ui/overlay/layers';
import { refuseOthersCharge } from '../checkout/payment/refuseOthersCharge';
import { isOnline } from '../offline-queue/sending/offlineQueue';
import { LeftToOthers } from '../payments/LeftToOthers';
import { isRefusedHere } from './isRefusedHere';
import { orderIdFromQr } from './orderIdFromQr';
import { scannedOnlineOrderAction, scannedOrderAction } from './scannedOrderAction';

const HANDED_OVER: readonly OrderStatus[] = ['DELIVERED', 'COMPLETED'];

type ScannedOrderOptions = {
  onReprint?: (order: PosOrder) => void;
  /** How a paid order that is ready goes on: at the till it ends there. */
  deliverAction?: 'complete' | 'deliver';
};

type ActOptions = {
  mayHandOver?: boolean;
  /** Whether people have gone on to something else since they asked for it. */
  hasGoneOn?: () => boolean;
  /** Somebody stands there and shows its code, which opens it for as long as they like. */
  isShownByCustomer?: boolean;
};

const TAKEN_ALREADY = {
  description: 'Preguntale al cliente si ya la retiró.',
  color: 'warning',
} as const;

/** Does what a scanned order waits for: charges it, hands it over, or says how it stands. */
export function useActOnScannedOrder({
  onReprint,
  deliverAction = 'complete',
}: ScannedOrderOptions = {}) {
  const client = useQueryClient();
  const { mutateAsync: moveAlong } = useTransitionOrder();
  const [scannedOrder, setScannedOrder] = useState<PosOrder | null>(null);
  const [hasCustomerHere, setCustomerHere] = useState(false);
  const [prepayOrder, setPrepayOrder] = useState<OnlineOrder | null>(null);
  const { run } = useOneAtATime();

  const actOnScannedOrder = (order: PosOrder, options: ActOptions = {}) =>
    run(() => act(order, options));

  async function act(
    order: PosOrder,
    { mayHandOver = true, hasGoneOn, isShownByCustomer }: ActOptions,
  ) {
    if (isRefusedHere(client, `La orden ${orderLabel(order)}`, order.locationId)) return;
    const reprint = onReprint && { label: 'Reimprimir', onPress: () => onReprint(order) };
    switch (scannedOrderAction(order)) {
      case 'closed':
        if (order.status === 'COMPLETED') {
          const isTakenAlong = isShownByCustomer && order.diningMode !== 'DINE_IN';
          const doubt = isTakenAlong ? TAKEN_ALREADY : {};
          return say(order, 'ya cobrada ✓', { ...doubt, action: reprint });
        }
        // Nobody may take it for one that can be handed over.
        return say(order, 'cerrada', {
          description: `Su estado es "${statusLabel(order.status)}".`,
          color: 'warning',
          action: reprint,
        });
      case 'deliver':
        if (!mayHandOver) {
          return say(order, 'ya está pagada ✓', {
            description: 'Está lista: marcala como entregada desde Pedidos.',
          });
        }
        if (order.status === 'DELIVERED' && deliverAction === 'deliver') {
          // Its code still opens it, and nobody may hand it over a second time.
          return say(order, 'ya estaba entregada', { ...TAKEN_ALREADY, action: reprint });
        }
        // Whoever only asks how a delivery stands must not end it.
        if (canDispatchDelivery(order.status, order.diningMode)) {
          const trip = await lookNow(client, deliveryByOrderQuery(order.id));
          // The order may stay as it was before the trip.
          if (trip?.status !== 'DELIVERED') {
            if (hasGoneOn?.()) return offerHandOver(order);
            if (!(await hasReachedCustomer(order, trip))) return;
          }
        }
        if (!(await mayGoReversed(client, order))) return;
        // Customers come early.
        if (!(await mayEndCooking(client, order, deliverAction, dishesOf(order), hasGoneOn))) {
          return hasGoneOn?.() ? offerHandOver(order) : sayInKitchen(order);
        }
        try {
          const status = await handOver(order.id);
          if (HANDED_OVER.includes(status)) return say(order, 'entregada ✓', { action: reprint });
          return say(order, 'sin entregar', {
            description: `Cambió mientras tanto. Su estado es "${statusLabel(status)}".`,
            color: 'warning',
          });
        } catch (error) {
          return showErrorToast(error);
        }
      case 'paid-preparing':
        return sayInKitchen(order);
      case 'charge':
        try {
          // Several tenders can pay a large sum, each of them measured by itself.
          await refuseOthersCharge({ amount: 0, waiterId: order.waiterId });
        } catch (error) {
          if (!(error instanceof LeftToOthers)) throw error;
          return say(order, 'sin pagar', { description: error.message, color: 'warning' });
        }
        return showPayment(`Orden ${orderLabel(order)}`, hasGoneOn, () => {
          setCustomerHere(mayHandOver);
          setScannedOrder(order);
        });
    }
  }

  const offerHandOver = (order: PosOrder) =>
    offerLater(
      `Orden ${orderLabel(order)} espera su entrega`,
      'Ver',
      () => void actOnScannedOrder(order),
    );

  /** Answers how the order stands afterwards: it may have moved on since it was read. */
  async function handOver(id: string): Promise<OrderStatus> {
    try {
      return (await moveAlong({ id, action: deliverAction })).status;
    } catch (error) {
      if (extractErrorCode(error) !== 'POS_ORDER_INVALID_TRANSITION') throw error;
    }
    const order = await fetchOrderById(id);
    // What was ordered ahead is completed at once: it knows no "delivered".
    const isWaiting =
      !HANDED_OVER.includes(order.status) && scannedOrderAction(order) === 'deliver';
    return isWaiting ? (await moveAlong({ id, action: 'complete' })).status : order.status;
  }

  async function actOnOnlineOrder(order: OnlineOrder, hasGoneOn: () => boolean) {
    if (isRefusedHere(client, `El pedido ${onlineOrderLabel(order)}`, order.branchId)) return;
    if (isFutureScheduledOrder(order)) {
      return warn(
        'Encargo programado',
        'La hora de este pedido todavía no llegó. Revisa su detalle antes de operar.',
      );
    }
    if (order.convertedToPosOrderId) {
      const sale = await fetchOrderById(order.convertedToPosOrderId);
      return actOnScannedOrder(sale, { hasGoneOn, isShownByCustomer: true });
    }
    const name = ['Pedido', order.shortCode].filter(Boolean).join(' ');
    switch (scannedOnlineOrderAction(order)) {
      case 'prepay':
        return showPayment(name, hasGoneOn, () => setPrepayOrder(order));
      case 'settled':
        return warn(
          `${name} ya no está pendiente`,
          'Fue cancelado, rechazado o venció. Buscalo en "Pedidos online".',
        );
      case 'accept':
        return warn(
          `${name} todavía no fue aceptado`,
          'Aceptalo desde "Pedidos online" y volvé a escanear.',
        );
    }
  }

  async function actOnCode(code: string) {
    const hasGoneOn = watchScreen();
    const options = { hasGoneOn, isShownByCustomer: true };
    const id = orderIdFromQr(code);
    if (id) return actOnScannedOrder(await fetchOrderById(id), options);
    const order = await unlessMissing(fetchPickupOrderByToken(code));
    if (order) return actOnScannedOrder(order, options);
    return actOnOnlineOrder(await fetchOnlineOrderByToken(code), hasGoneOn);
  }

  /** The list in which it was found may be older than its last payment. */
  function handleFoundOrder({ id }: Pick<PosOrder, 'id'>) {
    const hasGoneOn = watchScreen();
    void fetchOrderById(id)
      .then((order) => actOnScannedOrder(order, { hasGoneOn }))
      .catch(explainLookup);
  }

  return {
    /** Waits to be charged. */
    scannedOrder,
    setScannedOrder,
    /** It is paid. Whoever pays for a pickup at the counter takes it along. */
    finishScannedOrder() {
      setScannedOrder(null);
      if (hasCustomerHere && scannedOrder?.status === 'AWAITING_PICKUP') {
        handleFoundOrder(scannedOrder);
      }
    },
    /** Was ordered at a table or a kiosk, and is paid before it is made. */
    prepayOrder,
    setPrepayOrder,
    /** Reports its failures itself. */
    actOnScannedOrder,
    /** For an order that nobody here has scanned or picked: it only shows what there is to do. */
    showOrder: (order: PosOrder, hasGoneOn: () => boolean) =>
      void actOnScannedOrder(order, { mayHandOver: false, hasGoneOn }),
    handleScanOrderToken: (code: string) => void actOnCode(code).catch(explainLookup),
    handleFoundOrder,
  };
}

/** After a slow search, a press that was meant for another payment must not find this one's button. */
function showPayment(name: string, hasGoneOn: ActOptions['hasGoneOn'], show: () => void) {
  if (hasGoneOn?.()) offerLater(`${name} espera su pago`, 'Cobrar', show);
  else show();
}

type ToastExtras = Pick<Parameters<typeof addToast>[0], 'action' | 'color' | 'description'>;

const say = ({ orderNumber }: PosOrder, outcome: string, extras: ToastExtras) =>
  addToast({ title: `Orden #${orderNumber ?? ''} ${outcome}`, color: 'success', ...extras });

const sayInKitchen = (order: PosOrder) =>
  say(order, 'ya está pagada ✓', {
    description: 'En preparación — entregá cuando la cocina la marque lista.',
  });

const dishesOf = ({ items }: PosOrder) => new Set(items.flatMap(namesOfUnits));

const statusLabel = (status: OrderStatus) => orderStatusLabel(status) ?? status;

const warn = (title: string, description: string) =>
  addToast({ title, description, color: 'warning' });

function explainLookup(error: unknown) {
  if (!isOnline()) {
    return warn(
      'Sin conexión',
      'Buscar o escanear órdenes necesita internet. Las ventas nuevas sí funcionan offline.',
    );
  }
  if (httpStatusOf(error) === 404) {
    return warn(
      'Orden no encontrada',
      'Revisá que el QR corresponda a esta sucursal. También podés usar “Buscar orden”, con su número.',
    );
  }
  showErrorToast(error);
}
