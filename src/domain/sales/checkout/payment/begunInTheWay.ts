import { queryClient } from '@/core/cache/queryClient';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { dueOf } from '@/domain/orders/orderActions';
import { fetchOrderById } from '@/domain/orders/ordersApi';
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
import { refusalOf } from '../../requests/refusal';
import { SaleProblem } from '../../SaleProblem';
import type { PlacedSale } from '../sale-record/types';
import { leaveWhileUnderWay } from './colleaguesPayment';
import { isSameSum } from './refuseOtherTotal';

/**
 * Some services count a payment that was begun as if it were in: all is due, and they take nothing in its place. So
 * that one is finished, or its order gives way to another.
 */
export class BegunInTheWay extends SaleProblem {
  constructor(
    title: string,
    readonly advice: string,
    readonly payment: OrderPayment,
    /** It is from here, and nobody has paid for its order. */
    readonly canGiveWay: boolean,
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
  const { orderId, isAccount, lines, splitId } = sale;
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
  // With other dishes it is somebody else's account, too.
  const isAsSold = !isAccount && order.items.length === lines.length;
  const { activeBranchId } = useCurrentUserStore.getState();
  const methods = await queryClient.fetchQuery(methodsQuery(activeBranchId ?? undefined));
  throw new BegunInTheWay(
    begunPaymentTitle(payment, methods),
    splitId === null || isSameSum(Number(payment.amount), dto.amount)
      ? adviceOn(payment, methods, Number(payment.amount) < dto.amount)
      : OF_OTHER_PART,
    payment,
    isFromHere && isAsSold && !Number(order.amountPaid),
  );
}

const NO_OTHER = 'El sistema no acepta otro en su lugar';

function adviceOn(
  { id, paymentMethodId }: OrderPayment,
  methods: readonly PosPaymentMethod[],
  isPart: boolean,
): string {
  if (isCardLeft(id)) return `${NO_OTHER}, y esa tarjeta no lo pudo pagar. ${SELL_ANEW}`;
  const type = methods.find((method) => method.id === paymentMethodId)?.type;
  const how = isPart ? 'dividí el pago y anotá una parte igual' : 'cobrá con ese medio';
  return `${NO_OTHER}: ${how} para terminarlo. ${type && tenderKind(type).isCash ? IF_NOT_CASH : IF_CASH}`;
}

/** That one was paid by a colleague at the same moment, and a part takes one payment only. */
const OF_OTHER_PART = `${NO_OTHER}. Reembolsá lo que ya se pagó de esta orden, y vendé lo mismo en una nueva.`;
const SELL_ANEW = 'Anulá esta orden y vendé lo mismo en una nueva.';
const IF_CASH =
  'Si te pagan en efectivo, terminalo igual y anotá ese efectivo como "Ingreso" en la caja.';
const IF_NOT_CASH =
  'Si te pagan con otro medio, terminalo igual y anotá ese monto como "Egreso" en la caja.';
