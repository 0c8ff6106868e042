import { begunPaymentTitle } from '@/domain/sales/payments/begunPaymentTitle';
import type { Taker } from '@/domain/sales/payments/types';
import { Callout } from '@/ui';

type BegunPaymentNoteProps = {
  /** Created and never completed, as when the app was closed. */
  payment: Parameters<typeof begunPaymentTitle>[0];
  methods: Parameters<typeof begunPaymentTitle>[1];
  /** What to do when the guest has paid it. */
  advice: string;
  /** Who may have its money in a till of their own. */
  colleague?: Pick<Taker, 'name'> | null;
};

/** Carts ask who has the money. An account can't wait for its taker, so that they finish it themselves. */
const finishOf = (name: string) =>
  `Lo cobró ${name}: no le pidas otro pago al cliente. Si el dinero está en su caja, que lo termine con su usuario. Si lo terminás vos, va a la tuya.`;

/** Tells of money that may be in already, before anybody asks for it again. */
export function BegunPaymentNote({ payment, methods, advice, colleague }: BegunPaymentNoteProps) {
  return (
    <Callout
      variant="warning"
      title={begunPaymentTitle(payment, methods)}
      description={colleague ? finishOf(colleague.name) : advice}
    />
  );
}
