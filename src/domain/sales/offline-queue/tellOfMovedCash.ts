import type Decimal from 'decimal.js';
import { formatCLP, toDecimal } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';

/** For each till, since the app started: the sales of a long outage make one notice. */
const movedTo = new Map<string, Decimal>();

/** Cash that an earlier till was counted with, and that will seem to be missing in this one. */
export function tellOfMovedCash(tillId: string, cash: number) {
  const sum = toDecimal(cash).plus(movedTo.get(tillId) ?? 0);
  movedTo.set(tillId, sum);
  addToast({
    title: `${formatCLP(sum)} en efectivo son de la caja anterior`,
    description:
      'Se cobraron sin conexión y recién ahora se suben, a la caja abierta. Si ese dinero ya no está en el cajón, va a faltar al cerrarla.',
    color: 'warning',
    timeout: 0,
    dedupeKey: `cash moved to ${tillId}`,
  });
}
