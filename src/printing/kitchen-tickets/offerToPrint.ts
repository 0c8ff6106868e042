import { addToast } from '@/core/notices/addToast';

let print: (orderId: string) => unknown = () => undefined;

/** For start-up: what the button on a notice does. */
export const setPrintFromNotice = (next: typeof print) => {
  print = next;
};

/** For who has sent an order on that a colleague had sent on before. */
export const offerToPrint = (orderId: string) =>
  addToast({
    title: 'El pedido ya estaba enviado a cocina',
    description: 'Si la comanda no salió, imprimila.',
    color: 'info',
    action: { label: 'Imprimir comanda', onPress: () => void print(orderId) },
  });
