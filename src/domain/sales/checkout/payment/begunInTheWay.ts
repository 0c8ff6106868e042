import { queryClient } from '@/core/cache/queryClient';
import { toDecimal } from '@/core/money/money';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { dueOf } from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
import type { PosOrder } from '@/domain/orders/types';
import { unitsOf } from '../../cart/linesLeft';
import { begunPaymentTitle } from '../../payments/begunPaymentTitle';
import { isBegunHere } from '../../payments/isBegunHere';
import { isSamePayment } from '../../payments/isSamePayment';
import { isCardLeft } from '../../payments/leftCards';
import { methodsQuery } from '../../payments/methods/paymentMethodQueries';
import { noteOwnPayment } from '../../payments/ownPayments';
import { fetchPayments } from '../../payments/paymentQueries';
import { tenderKind } from '../../payments/tender/tenderKinds';
import type { CreatePaymentDto, OrderPayment, PosPaymentMethod } from '../../payments/types';
import type { UnheardPayment } from '../../payments/unheardPayments';
import { hasOthersDishes } from '../../requests/hasOthersDishes';
import { refusalOf } from '../../requests/refusal';
import { SaleProblem } from '../../SaleProblem';
import type { PlacedSale } from '../sale-record/types';
import { leaveWhileUnderWay } from './colleaguesPayment';

/**
 * Only for `begunPaymentsCount`: the service counts a payment that was begun as if it were in. All is due, and it takes
 * nothing in its place. So that one is finished, or its order gives way to another.
 */
export class BegunInTheWay extends SaleProblem {
  constructor(
    readonly title: string,
    readonly advice: string,
    /** For whoever has the money in another way. */
    readonly remark: string,
    readonly payment: OrderPayment,
    /** It is from here, and nobody has paid for its order. */
    readonly canGiveWay: boolean,
    /** By one payment with its tender, or as one of several. Null where nobody can finish it. */
    readonly finishedBy: 'one' | 'several' | null,
  ) {
    super(`${title}. ${advice}`);
  }
}

/** The device keeps no codes of gift cards. */
type SentPayment = CreatePaymentDto | UnheardPayment;

/**
 * For a payment that the service refuses as too much. Answers the one that was begun in the same way, which is to be
 * completed instead. Fails with what people have to do, or with the refusal where less is due by now. `earlier` is
 * what this device had sent for the sale before.
 */
export async function findBegunInstead(
  refusal: unknown,
  sale: PlacedSale,
  dto: CreatePaymentDto,
  earlier: readonly SentPayment[],
): Promise<OrderPayment> {
  if (refusalOf(refusal).conflict !== 'POS_PAYMENT_OVERPAY') throw refusal;
  const { orderId } = sale;
  const [order, { items }] = await Promise.all([fetchOrderById(orderId), fetchPayments(orderId)]);
  const begun = items.filter(({ status }) => status === 'PENDING');
  const same = begun.findLast((one) => isSamePayment(one, dto));
  const payment = same ?? begun.at(-1);
  if (!payment || dueOf(order) < dto.amount) throw refusal;
  const ofParts = sale.parts.flatMap((part) => [part.sent ?? [], part.earlier ?? []].flat());
  const sent = [...earlier, ...ofParts];
  // Some lists don't say what it was sent as, and its answer may have been lost.
  const sentAs = payment.offlineId ?? sent.find((one) => isSamePayment(payment, one))?.offlineId;
  const isFromHere = isBegunHere({ ...payment, offlineId: sentAs }, sale, sent);
  // Whoever opens the account again has another record of it.
  if (isFromHere && sentAs) noteOwnPayment(payment.id, sentAs);
  if (!isFromHere) leaveWhileUnderWay(payment);
  if (same) return same;
  throw await inTheWay(payment, { sale, dto, order, isFromHere });
}

type Charge = { sale: PlacedSale; dto: CreatePaymentDto; order: PosOrder; isFromHere: boolean };

export async function inTheWay(
  payment: OrderPayment,
  { sale, dto, order, isFromHere }: Charge,
): Promise<BegunInTheWay> {
  const { splitId, isAccount, lines } = sale;
  const isAsSold = !isAccount && !hasOthersDishes(order, { units: unitsOf(lines) });
  const { activeBranchId } = useCurrentUserStore.getState();
  const methods = await queryClient.fetchQuery(methodsQuery(activeBranchId ?? undefined));
  const obstacle = whyNotFinished(payment, dto, order);
  const more = toDecimal(payment.amount).minus(dto.amount);
  // Of an account, it may hold the surcharge of its tender.
  const isWhole = more.greaterThan(-1) && (splitId === null || more.lessThan(1));
  const how = isWhole ? 'cobrá con ese medio' : HOW_AS_PART[splitId === null ? 'all' : 'part'];
  const remark = remarkOn(payment, methods);
  return new BegunInTheWay(
    begunPaymentTitle(payment, methods),
    obstacle ?? `${NO_OTHER}: ${how} para terminarlo. ${remark}`,
    remark,
    payment,
    isFromHere && isAsSold && !Number(order.amountPaid),
    obstacle ? null : isWhole ? 'one' : 'several',
  );
}

const NO_OTHER = 'El sistema no acepta otro en su lugar';
/** One part of a divided bill takes a single tender. */
const HOW_AS_PART = {
  all: 'tocá "Dividir entre varios medios", con ese cobro como una parte,',
  part: 'tocá "Pasar al saldo", y al final cobralo entre varios medios',
};

function whyNotFinished(
  { id, paymentMethodId, amount }: OrderPayment,
  chosen: CreatePaymentDto,
  order: PosOrder,
): string | null {
  const wayOut = Number(order.amountPaid) ? SELL_REST_ANEW : SELL_ANEW;
  if (isCardLeft(id)) return `${NO_OTHER}, y esa tarjeta no lo pudo pagar. ${wayOut}`;
  // With another tender, the order may lack its surcharge.
  const isTooMuch =
    paymentMethodId === chosen.paymentMethodId && Number(amount) - dueOf(order) >= 1;
  return isTooMuch ? `${NO_OTHER}, y ya no se debe tanto. ${wayOut}` : null;
}

function remarkOn({ paymentMethodId }: OrderPayment, methods: readonly PosPaymentMethod[]): string {
  const type = methods.find(({ id }) => id === paymentMethodId)?.type;
  return type && tenderKind(type).isCash ? IF_NOT_CASH : IF_CASH;
}

const SELL_ANEW = 'Anulá esta orden y vendé lo mismo en una nueva.';
/** Who has paid may be gone. */
const SELL_REST_ANEW = 'Descontá en la orden lo que falta pagar, y cobralo en una venta nueva.';
const IF_CASH =
  'Si te pagan en efectivo, terminalo igual y anotá ese efectivo como "Ingreso" en la caja.';
const IF_NOT_CASH =
  'Si te pagan con otro medio, terminalo igual y anotá ese monto como "Egreso" en la caja.';
