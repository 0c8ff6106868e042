import type { QueryClient } from '@tanstack/react-query';
import { lookNow } from '@/core/cache/lookNow';
import { showDialog } from '@/ui';
import { partName } from './comboParts';
import { orderQuery } from './orderQueries';

type Question = {
  title: string;
  consequence: string;
  confirmLabel: string;
  isDestructive?: boolean;
};

const IS_READY: Question = {
  title: '¿También está listo lo nuevo?',
  consequence: 'Después de este paso, la cocina deja de verlo en su pantalla.',
  confirmLabel: 'Está todo listo',
};

/** With these steps, the kitchen's screens stop asking for any dish of the order. */
const QUESTIONS: Readonly<Partial<Record<string, Question>>> = {
  ready: IS_READY,
  deliver: IS_READY,
  cancel: {
    title: '¿Cancelar también lo nuevo?',
    consequence: 'Se cancela con el resto de la orden, y la cocina no lo prepara.',
    confirmLabel: 'Cancelar todo',
    isDestructive: true,
  },
  void: {
    title: '¿Anular también lo nuevo?',
    consequence: 'Se anula con el resto de la orden, y la cocina no lo prepara.',
    confirmLabel: 'Anular todo',
    isDestructive: true,
  },
  refund: {
    title: '¿Cerrar también lo nuevo?',
    consequence: 'Al devolver todo, la orden se cierra y la cocina no lo prepara.',
    confirmLabel: 'Devolver todo',
    isDestructive: true,
  },
};

/**
 * A colleague may have sent a round that people haven't seen yet: nobody would cook it. They are asked
 * once about each dish.
 */
export async function mayEndCooking(
  client: QueryClient,
  orderId: string,
  action: string,
  /** The lines that people know of. */
  known: Set<string>,
): Promise<boolean> {
  const question = QUESTIONS[action];
  if (!question) return true;
  const now = await lookNow(client, orderQuery(orderId));
  const added = now?.items.filter(({ id }) => !known.has(id)) ?? [];
  if (added.length === 0) return true;
  for (const { id } of added) known.add(id);
  const dishes = added.map((item) => `${item.quantity}× ${partName(item)}`).join(', ');
  const { consequence, ...texts } = question;
  return showDialog({
    ...texts,
    message: `Recién se agregó ${dishes}. ${consequence}`,
    cancelLabel: 'Volver',
  });
}
