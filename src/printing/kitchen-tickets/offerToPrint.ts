import { addToast, dismissNotice } from '@/core/notices/addToast';
import { onChangeBranch } from '@/core/session/changeBranch';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { PosOrder } from '@/domain/orders/types';
import { describeTickets, gatherTickets } from './gatherTickets';

type Print = (order: { orderId: string; mayBeOut?: boolean }) => unknown;

let print: Print = () => undefined;

/** For start-up: what the button on a notice does. */
export const setPrintFromNotice = (next: Print) => {
  print = next;
};

/** For who has sent an order on that a colleague had sent on before. */
export const offerToPrint = (orderId: string) =>
  addToast({
    title: 'El pedido ya estaba enviado a cocina',
    description: 'Si la comanda no salió, imprimila.',
    color: 'info',
    action: { label: 'Imprimir comanda', onPress: () => void print({ orderId }) },
  });

type Entered = {
  ticket: { id: string; rest: PosOrder; tableLabel?: string | null };
  /** Whoever reads it can't know, and cooks may have the order there. */
  mayHaveScreen: boolean;
};

let notice = '';
// They would come out in the other branch's kitchen.
onChangeBranch(() => dismissNotice(notice));

const entered = gatherTickets<Entered>((all) => {
  const [title, label] =
    all.length === 1
      ? ['Entró un pedido: su comanda se imprime a mano', 'Imprimir comanda']
      : [`Entraron ${all.length} pedidos: sus comandas se imprimen a mano`, 'Imprimir comandas'];
  notice = addToast({
    title,
    description: `${describeTickets(all.map(({ ticket }) => ticket))}.${
      all.some(({ mayHaveScreen }) => mayHaveScreen)
        ? ' Si la cocina tiene pantalla, ya lo sabe.'
        : ''
    }`,
    color: 'warning',
    timeout: 0,
    dedupeKey: 'entered-unprinted',
    action: { label, onPress: () => void printAll(all) },
  });
  return notice;
});

/** Every till offers it. A paper of another one than the order's own says that the kitchen may have it. */
async function printAll(all: readonly Entered[]) {
  const till = useSessionStore.getState().activeSession?.id;
  for (const { ticket } of all) {
    await print({ orderId: ticket.id, mayBeOut: ticket.rest.sessionId !== till });
  }
}

/** For an order that nobody had to accept, where people print by hand. */
export const offerEntered = (one: Entered) => entered.add(one);

/** Somebody has printed it here. */
export const withdrawEntered = entered.withdraw;
