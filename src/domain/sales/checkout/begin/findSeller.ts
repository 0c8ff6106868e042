/*
 * Reads from the stores, at the moment of the call, the open till and the signed-in user that a
 * sale is made under, or throws a SaleProblem whose message the checkout shows.
 */
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { SaleProblem } from '../../SaleProblem';
import type { SellingTill } from '../sale-record/types';

/** On whose till, and in whose name, the cart is sold. */
export type SellerAtTill = SellingTill & { waiterId: string };

export function findSeller(): SellerAtTill {
  const waiterId = useCurrentUserStore.getState().user?.id;
  const { activeSession } = useSessionStore.getState();
  // The first check that fails picks the message: with no till open, an empty cart goes
  // unmentioned.
  if (!activeSession) throw new SaleProblem('No hay caja abierta');
  if (!waiterId) throw new SaleProblem('Sesión no válida');
  if (useActiveOrderStore.getState().items.length === 0) {
    throw new SaleProblem('El carrito está vacío');
  }
  // The location comes from the till's session, not from the user's active branch.
  return { sessionId: activeSession.id, locationId: activeSession.locationId, waiterId };
}
