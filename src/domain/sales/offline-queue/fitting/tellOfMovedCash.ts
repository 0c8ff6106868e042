import { formatCLP } from '@/core/money/money';
import { addToast } from '@/core/notices/addToast';
import { hasPermission } from '@/core/permissions/grants';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { createCashNotes } from '@/domain/open-till/cashNotes';
import { useSessionStore } from '@/domain/open-till/sessionStore';

/** By the till that got it: the sales of a long outage make one notice. */
const moved = createCashNotes({ name: 'kova-moved-cash', field: 'movedCash' });

/** Cash that an earlier till was counted with, and that will seem to be missing in this one. */
export function noteMovedCash(tillId: string, cash: number) {
  moved.add(tillId, cash);
  tellOfMovedCash();
}

export const movedCashOf = moved.cashOf;

/** For whoever will count that till. The sale may have gone up while somebody else had the device. */
export function tellOfMovedCash() {
  const { activeSession } = useSessionStore.getState();
  const { user, permissions } = useCurrentUserStore.getState();
  const cash = movedCashOf(activeSession?.id ?? '');
  const mayCount = hasPermission(permissions, 'POS_CLOSE_SESSION', activeSession?.locationId);
  if (!cash || !user || !mayCount) return;
  addToast({
    title: `${formatCLP(cash)} en efectivo son de la caja anterior`,
    description:
      'Se cobraron sin conexión y recién ahora se suben, a la caja abierta. Si ese dinero ya no está en el cajón, va a faltar al cerrarla.',
    color: 'warning',
    timeout: 0,
    dedupeKey: 'cash moved',
  });
}
