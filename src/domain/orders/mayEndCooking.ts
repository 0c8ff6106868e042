import type { QueryClient } from '@tanstack/react-query';
import { lookNow } from '@/core/cache/lookNow';
import { fewOf } from '@/core/text/fewOf';
import { showDialog } from '@/ui';
import { partName } from './comboParts';
import { deliveryByOrderQuery } from './couriers/courierQueries';
import { stillToCook } from './dishesLeft';
import { namesOfUnits } from './namesOfUnits';
import { noteUnmarkedOrder } from './onlyReadScreens';
import { orderQuery } from './orderQueries';
import { stillCooking } from './stillCooking';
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

/**
 * A colleague may have sent a round that people haven't seen yet: nobody would cook it. They are asked
 * once about each dish. Who hands dishes over is also asked about those that the kitchen has still to make.
 */
export async function mayEndCooking(
  client: QueryClient,
  order: Pick<PosOrder, 'id' | 'locationId' | 'diningMode'>,
  action: string,
  /** What people know of, by `namesOfUnits`. */
  known: Set<string>,
  /** Whether they have gone on to something else since: then nobody is asked, and it may not. */
  hasGoneOn = () => false,
): Promise<boolean> {
  const question = QUESTIONS[action];
  if (!question) return true;
  const endsAsReady = question === IS_READY;
  const [read, onScreens] = await Promise.all([
    lookNow(client, orderQuery(order.id)),
    endsAsReady ? unfinishedDishes(order) : null,
    // Whoever opened the page just now hasn't read yet whether a courier has it.
    endsAsReady && order.diningMode === 'DELIVERY'
      ? lookNow(client, deliveryByOrderQuery(order.id))
      : null,
  ]);
  if (!read) return true;
  const now = stillToCook(read);
  const left = endsAsReady ? stillCooking(client, now, { action, onScreens }) : null;
  const cooking = left?.dishes ?? [];
  const unseen = now.items.flatMap((item) => {
    const quantity = namesOfUnits(item).filter((unit) => !known.has(unit)).length;
    return quantity > 0 && !cooking.includes(item) ? { ...item, quantity } : [];
  });
  const others = left?.added.filter((item) => !unseen.some(({ id }) => id === item.id)) ?? [];
  for (const unit of now.items.flatMap(namesOfUnits)) known.add(unit);
  const isCooking = cooking.length > 0 || Boolean(left?.doubt);
  if (!isCooking && unseen.length + others.length === 0) return true;
  if (hasGoneOn()) return false;
  const { consequence, ...texts } = question;
  const sentences = [
    cooking.length > 0 && `En cocina falta terminar ${fewOf(cooking.map(dishText))}.`,
    left?.doubt,
    unseen.length > 0 && `Recién se agregó ${dishesText(unseen)}.`,
    others.length > 0 && `Se agregó ${dishesText(others)}.`,
    consequence,
  ];
  const mayEnd = await showDialog({
    ...texts,
    ...(isCooking && { title: '¿Está todo listo?' }),
    message: sentences.filter(Boolean).join(' '),
    cancelLabel: 'Volver',
  });
  if (isCooking && left?.isUnmarked) noteUnmarkedOrder(now, mayEnd);
  return mayEnd;
}

const dishText = (item: PosOrderItem) => `${item.quantity}× ${partName(item)}`;

/** They are asked about once, so all of them are named. */
const dishesText = (items: readonly PosOrderItem[]) => items.map(dishText).join(', ');
