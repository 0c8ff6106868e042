/*
 * Two notices about orders that do not suit splitting by item: one for an order with a single
 * line, the other for an order that already has money paid on it. Each offers a button towards
 * charging only when the caller passes onGoToCharge.
 */
import { formatCLP } from '@/core/money/money';
import type { PosOrder } from '@/domain/orders/types';
import { Button, Callout } from '@/ui';

type Notice = { onGoToCharge?: () => void };

export const SingleLineNotice = ({ onGoToCharge }: Notice) => (
  <>
    <Callout
      title="Esta orden tiene una sola línea"
      description="Dividir por ítems necesita al menos dos líneas. Para repartir el monto, usá pago dividido al cobrar."
    />
    {onGoToCharge ? <Button title="Dividir el monto al cobrar" onPress={onGoToCharge} /> : null}
  </>
);

type AlreadyPaid = Notice & Pick<PosOrder, 'amountPaid'> & { due: number };

/**
 * The button also needs due above 0: with amountPaid 5000 and due 0, the text says nothing is left
 * to charge and no button follows.
 */
export const AlreadyPaidNotice = ({ amountPaid, due, onGoToCharge }: AlreadyPaid) => (
  <>
    <Callout
      variant="warning"
      title="Esta orden ya tiene un pago"
      description={`Ya se registraron ${formatCLP(amountPaid)}. ${due > 0 ? 'Continuá por el saldo pendiente para evitar cobrar de más.' : 'No queda nada por cobrar.'}`}
    />
    {onGoToCharge && due > 0 ? <Button title="Cobrar el saldo" onPress={onGoToCharge} /> : null}
  </>
);
