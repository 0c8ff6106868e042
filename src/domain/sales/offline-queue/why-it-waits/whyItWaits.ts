import { extractErrorMessage } from '@/core/errors/errorMessage';
import { formatCLP, toDecimal } from '@/core/money/money';
import { currentMenus } from '@/domain/catalog/menus/menuQueries';
import { nextSoldAt } from '@/domain/catalog/menus/nextSoldAt';
import { orderLabel } from '@/domain/orders/orderLabels';
import { withDishName } from '@/domain/orders/withDishName';
import { AlreadyPaid } from '../../payments/AlreadyPaid';
import type { QueuedPayment } from '../../payments/types';
import { refusalOf } from '../../requests/refusal';
import { isStuck, type QueuedSale } from '../storage/queuedSale';
import { othersMoney } from './refuseOthersMoney';
import { SaleWaits } from './SaleWaits';
import { isUnpaidOrder } from './unpaidOrder';

/** Refusals whose cause may end without this device hearing of it, with what people read until then. */
const PASSING = new Map([
  // The branch may have been deleted by mistake, and can be restored.
  ['BRANCH_NOT_FOUND', 'Eliminaron la sucursal: sube cuando la restauren'],
  // The product was sold while another menu was in force.
  [
    'PRODUCT_NOT_IN_ACTIVE_MENU',
    'Quedó fuera de la carta de ahora: sube cuando vuelva a estar en ella',
  ],
  [
    'PRODUCT_NOT_AVAILABLE_AT_BRANCH',
    'Ya no se vende en esta sucursal: sube cuando lo activen en Productos',
  ],
  ['PRODUCT_ONLINE_ONLY', 'Ahora se vende solo online: sube cuando vuelva a venderse en el local'],
  // It was sold all the same, so only the count is wrong.
  ['INSUFFICIENT_STOCK', 'El stock no alcanza: sube cuando se registre lo que llegó'],
  ['CASHIER_NOT_CLOCKED_IN', 'Falta marcar la entrada: sube después de eso'],
]);

const HAS_BEGUN =
  'Su orden tiene otro cobro a medias, y no acepta este. Si el cliente no pagó ahí, registrá la venta en otra orden';
const NEEDS_OWN_ORDER = 'Su orden la cobra solo quien la tomó: registrá la venta en otra orden';

/** What keeps a sale on the device, as people read it. */
type Reason = Pick<QueuedSale, 'error' | 'obstacle' | 'isRepeated' | 'priceChange'>;

export type Wait = Reason & {
  /** Its cause may end without this device hearing of it. */
  isPassing?: boolean;
  /** It is not tried again by itself. */
  needsDecision?: boolean;
};

/** Null where the next attempt may fare better. */
export function whyItWaits(sale: QueuedSale, refusal: unknown): Wait | null {
  const error = asWaiting(sale, refusal);
  if (error instanceof SaleWaits) {
    const { message, obstacle, known } = error;
    return {
      error: message,
      obstacle,
      priceChange: known.priceChange,
      isPassing: obstacle === 'tender' || obstacle === 'dish',
    };
  }
  const { code = '', isAboutDish } = refusalOf(error);
  const text = PASSING.get(code);
  if (!text) return null;
  const passing = code === 'PRODUCT_NOT_IN_ACTIVE_MENU' ? withReturn(text, sale, error) : text;
  // Nobody has to wait for the menu or the stock: the dish can be booked as another one.
  const obstacle = isAboutDish ? 'dish' : undefined;
  return { error: withDish(sale, error, passing), obstacle, isPassing: true };
}

/** Whoever knows that the lunch menu is back at noon has nothing to decide. */
function withReturn(text: string, { order, shown }: QueuedSale, error: unknown): string {
  const items = order?.items ?? [];
  const reason = error instanceof Error ? error.message : '';
  const named = shown?.lines.findIndex(({ name }) => reason.includes(name)) ?? -1;
  const item = items.length === 1 ? items[0] : items[named];
  const time = item && nextSoldAt(currentMenus().menus, item.productId);
  return time ? `Quedó fuera de la carta de ahora: vuelve a ella ${time}, y sube sola` : text;
}

/** What the service refuses now may be what another person, another till or an approval is for. */
function asWaiting(sale: QueuedSale, error: unknown): unknown {
  if (error instanceof SaleWaits) return error;
  const { status, code, needsOtherTill } = refusalOf(error);
  const [payment] = sale.payments;
  if (needsOtherTill) return new SaleWaits('No hay caja abierta: sube cuando se abra una');
  if (code === 'CROSS_CASHIER_SETTLEMENT_DISABLED') {
    return sale.takenBy ? new SaleWaits(NEEDS_OWN_ORDER, 'closed order') : othersMoney(sale);
  }
  if (code === 'PAYMENT_METHOD_NOT_ENABLED_FOR_BRANCH' && payment) return tenderGone(sale, payment);
  if (status !== 403) return error;
  if (code !== 'APPROVAL_REQUIRED') {
    const isUndiscounted = sale.orderId && sale.adjustments.length > 0 && !payment;
    return new SaleWaits(
      isUndiscounted
        ? 'Ya está en su cuenta, pero sin el descuento: lo sube quien puede darlo. No la cobres antes'
        : 'La sube quien tenga permiso en su sucursal',
    );
  }
  if (!sale.orderId) {
    return new SaleWaits('Tiene un precio ingresado a mano, que aprueba un encargado', 'price');
  }
  return sale.adjustments.length > 0 ? discountNeedsManager() : managerCharges();
}

export const discountNeedsManager = () =>
  new SaleWaits('Tiene un descuento que aprueba un encargado', 'discount');

const managerCharges = () =>
  new SaleWaits('Por su monto la cobra un encargado: sube cuando entre en este equipo');

export function tenderGone({ shown }: QueuedSale, { paymentMethodId }: QueuedPayment) {
  const name = shown?.tenders?.[paymentMethodId];
  return new SaleWaits(
    `${name ? `«${name}»` : 'Su medio de pago'} ya no se usa en esta sucursal: elegí con qué otro se anota`,
    'tender',
  );
}

/** The service has judged nothing. Only when that goes on may the order, or one of its dishes, be the cause. */
export function whyItStumbles(sale: QueuedSale): Reason {
  const [what, alone] = isUnpaidOrder(sale) ? ['este pedido', 'solo'] : ['esta venta', 'sola'];
  if (!isStuck(sale)) {
    return { error: `Error en el servidor: se vuelve a enviar ${alone}`, obstacle: undefined };
  }
  return {
    error: `El servidor da error con ${what} desde hace una hora. Se sigue enviando ${alone}`,
    obstacle: sale.orderId ? 'closed order' : 'dish',
  };
}

export function whyItFailed(sale: QueuedSale, error: unknown): Reason {
  if (error instanceof AlreadyPaid) {
    return { error: paidText(sale, orderLabel(error.order)), obstacle: 'paid order' };
  }
  const { isFinal, conflict } = refusalOf(error);
  // All of it is due, or it would be split.
  if (conflict === 'POS_PAYMENT_OVERPAY') return { error: HAS_BEGUN, obstacle: 'closed order' };
  const { title } = extractErrorMessage(error, { log: false });
  return {
    error: withDish(sale, error, title),
    obstacle: isFinal ? 'closed order' : undefined,
  };
}

function paidText({ payments }: QueuedSale, order: string) {
  const paidElsewhere = payments[0]?.paidElsewhere;
  if (paidElsewhere === undefined) {
    return `La orden ${order} ya tiene otro cobro. Revisá si el cliente pagó dos veces.`;
  }
  const excess = payments.reduce((sum, { amount }) => sum.plus(amount), toDecimal(0));
  const cause =
    paidElsewhere > 0
      ? `Otra persona ya cobró ${formatCLP(paidElsewhere)} de la orden ${order}`
      : `La orden ${order} ahora cuesta menos`;
  return `${cause}: de lo que se cobró acá sobran ${formatCLP(excess)}.`;
}

const withDish = ({ shown }: QueuedSale, error: unknown, text: string) =>
  withDishName(error, shown?.lines.map(({ name }) => name) ?? [], text);
