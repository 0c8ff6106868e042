import type { QueryClient } from '@tanstack/react-query';
import { withinLimit } from '@/core/api/timeLimit';
import { readNow } from '@/core/cache/readNow';
import { showDialog } from '@/ui';
import { partName } from './comboParts';
import { mayHandOver } from './couriers/mayHandOver';
import { orderQuery } from './orderQueries';
import type { PosOrder } from './types';

/** With these, the kitchen's screens stop asking for any dish of the order. */
const ENDS_COOKING: readonly string[] = ['ready', 'deliver'];
/** Over a silent line, the step itself has to fail soon enough. */
const LOOK_MS = 3000;

type ShownOrder = Pick<PosOrder, 'id' | 'status' | 'diningMode' | 'items'>;

/** Answers whether an order may take a step, after asking about what people may not know of it. */
export const mayTakeStep = async (
  client: QueryClient,
  order: ShownOrder,
  action: string,
): Promise<boolean> =>
  (await mayEndCooking(client, order, action)) && mayHandOver(client, order, action);

/** A colleague may have sent a round that the screen doesn't show yet: nobody would cook it. */
async function mayEndCooking(client: QueryClient, { id, items }: ShownOrder, action: string) {
  if (!ENDS_COOKING.includes(action)) return true;
  const shown = new Set(items.map((item) => item.id));
  const reading = withinLimit(readNow(client, orderQuery(id)), { milliseconds: LOOK_MS });
  const now = await reading.catch(() => null);
  const added = now?.items.filter((item) => !shown.has(item.id)) ?? [];
  if (added.length === 0) return true;
  const dishes = added.map((item) => `${item.quantity}× ${partName(item)}`).join(', ');
  return showDialog({
    title: '¿También está listo lo nuevo?',
    message: `Recién se agregó ${dishes}. Después de este paso, la cocina deja de verlo en su pantalla.`,
    cancelLabel: 'Volver',
    confirmLabel: 'Está todo listo',
  });
}
