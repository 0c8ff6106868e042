import { formatCLP, toDecimal } from '@/core/money/money';
import type {
  CourierSettlementPreview,
  CourierSettlementResult,
} from '@/domain/orders/couriers/types';
import type { ServerAmount } from '@/domain/orders/types';

type Account = CourierSettlementPreview;

/** Whether the courier hands money over; otherwise the business pays. */
export const isHandedOver = ({ netAmount }: Account) => toDecimal(netAmount || 0).gte(0);

/** What changes hands. */
export const netText = ({ netAmount }: Account) => formatCLP(toDecimal(netAmount || 0).abs());

export const isOwed = ({ payoutOwed }: Account) => toDecimal(payoutOwed || 0).gt(0);

const handover = (account: Account) =>
  `${isHandedOver(account) ? 'te entrega' : 'le pagás'} ${netText(account)}`;

/** What the till's movements tell of a courier's pay: null for nothing, undefined while they are being read. */
type Paid = ServerAmount | null | undefined;

/** An account turned out to be closed, perhaps with other sums than those on the screen. */
export const closedUnheard = (shown: Account, paid: Paid) => ({
  title: 'La cuenta ya quedó cerrada',
  message: [
    'Se cortó la conexión, o alguien la cerró antes. No hace falta cerrarla de nuevo.',
    !toDecimal(shown.netAmount || 0).isZero() &&
      (isHandedOver(shown)
        ? `Tenía que entregar ${netText(shown)}. Si todavía los tiene, recibilos ahora.`
        : `Había que pagarle ${netText(shown)}. Si todavía no los recibió, pagáselos ahora.`),
    paid && `El pago de ${formatCLP(paid)} ya figura como salida de caja.`,
    paid === null &&
      isOwed(shown) &&
      `Revisá en Movimientos de caja que el pago de ${formatCLP(shown.payoutOwed)} figure como salida. Si no está, cargalo a mano.`,
  ]
    .filter(Boolean)
    .join('\n\n'),
});

/**
 * What people have to know of an account that was closed, or null when all went as the screen had said:
 * it is closed with the sums of that moment.
 */
export function settlementNotice(
  shown: Account,
  { preview, payout }: CourierSettlementResult,
  paid: Paid = null,
) {
  if (preview.deliveries === 0) return closedUnheard(shown, paid);
  const isUnbooked = payout.required && !payout.recorded;
  const isOther = handover(preview) !== handover(shown);
  if (!isUnbooked && !isOther) return null;
  return {
    title: isUnbooked
      ? 'Cuenta cerrada, pero el retiro NO se registró'
      : 'Cuenta cerrada con otro monto',
    message: [
      isOther &&
        `La cuenta cambió antes de cerrarse: con ${preview.deliveries} entregas, ${handover(preview)}. La pantalla decía ${handover(shown)}.`,
      isUnbooked &&
        `Se cerraron ${preview.deliveries} entregas, pero el pago de ${formatCLP(preview.payoutOwed)} no pudo cargarse a la caja.`,
      isUnbooked && 'Cargalo a mano como retiro, o el arqueo va a dar de menos.',
      isUnbooked && payout.reason && `Motivo: ${payout.reason}`,
    ]
      .filter(Boolean)
      .join('\n\n'),
  };
}
