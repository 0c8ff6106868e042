import type { QueryClient } from '@tanstack/react-query';
import { lookNow } from '@/core/cache/lookNow';
import { showDialog } from '@/ui';
import { partName } from './comboParts';
import { orderQuery } from './orderQueries';
import { lastSeenBeforeStep } from './statusBefore';
import type { PosOrder, PosOrderItem } from './types';
import { unfinishedDishes } from './unfinishedDishes';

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
  complete: IS_READY,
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

/** The service writes an order and its dishes within this. */
const CHANGE_MS = 1000;

/**
 * A colleague may have sent a round that people haven't seen yet: nobody would cook it. They are asked
 * once about each dish. Who hands dishes over is also asked about those that the kitchen is still making.
 */
export async function mayEndCooking(
  client: QueryClient,
  order: Pick<PosOrder, 'id' | 'locationId'>,
  action: string,
  /** The lines that people know of. */
  known: Set<string>,
): Promise<boolean> {
  const question = QUESTIONS[action];
  if (!question) return true;
  const endsAsReady = question === IS_READY;
  const [now, unfinished] = await Promise.all([
    lookNow(client, orderQuery(order.id)),
    endsAsReady ? unfinishedDishes(order) : NONE,
  ]);
  if (!now) return true;
  const cooking = now.items.filter(({ id }) => unfinished?.has(id));
  const unseen = now.items.filter((item) => !known.has(item.id) && !cooking.includes(item));
  const others = unfinished ? [] : addedSinceLastStep(now).filter((item) => !unseen.includes(item));
  for (const { id } of now.items) known.add(id);
  if (cooking.length + unseen.length + others.length === 0) return true;
  const { consequence, ...texts } = question;
  const sentences = [
    cooking.length > 0 && `En cocina falta terminar ${dishesText(cooking)}.`,
    unseen.length > 0 && `Recién se agregó ${dishesText(unseen)}.`,
    others.length > 0 && `Se agregó ${dishesText(others)}.`,
    consequence,
  ];
  return showDialog({
    ...texts,
    ...(cooking.length > 0 && { title: '¿Está todo listo?' }),
    message: sentences.filter(Boolean).join(' '),
    cancelLabel: 'Volver',
  });
}

const NONE: ReadonlySet<string> = new Set();

const dishesText = (items: readonly PosOrderItem[]) =>
  items.map((item) => `${item.quantity}× ${partName(item)}`).join(', ');

/** The step that the order took last can't have covered them, as far as this device knows when that was. */
function addedSinceLastStep({ id, items, createdAt }: PosOrder) {
  const since = Date.parse(lastSeenBeforeStep(id) ?? createdAt) + CHANGE_MS;
  return items.filter((item) => Date.parse(item.createdAt) > since);
}
