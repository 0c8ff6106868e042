import { useOrderPayments } from '@/domain/sales/payments/paymentQueries';
import type { PosPaymentMethod } from '@/domain/sales/payments/types';
import { Callout } from '@/ui';

type PaidAlreadyNoteProps = {
  posOrderId: string;
  methods: readonly PosPaymentMethod[];
  /** With what whoever reads this was about to charge it. */
  chosenId: string | null;
};

/** For an order that was paid at an earlier press, or by a colleague, and perhaps with another tender. */
export function PaidAlreadyNote({ posOrderId, methods, chosenId }: PaidAlreadyNoteProps) {
  const { data } = useOrderPayments(posOrderId);
  const bookedId = data?.items.at(-1)?.paymentMethodId;
  const nameOf = (id: string | null | undefined) => methods.find((one) => one.id === id)?.name;
  const [booked, chosen] = [bookedId, chosenId].map(nameOf);
  return (
    <Callout
      variant="warning"
      title={`Ya figura pagado${booked ? ` en ${booked}` : ''}: no recibas otro pago.`}
      description={
        booked && chosen && booked !== chosen
          ? `Si solo te pagaron en ${chosen}, avisalo al cerrar la caja.`
          : 'Si otra persona lo cobró a la vez, devolvé el que recibiste vos.'
      }
    />
  );
}
