import type { QueryClient } from '@tanstack/react-query';
import { sessionKeys } from '@/core/cache/queryKeys';
import { mayBeDone } from '@/core/errors/failedWrite';
import { formatCLP, toDecimal } from '@/core/money/money';
import { type AddToastOptions, addToast, dismissNotice } from '@/core/notices/addToast';
import { hasPermission } from '@/core/permissions/grants';
import { branchWorkDone } from '@/core/session/changeBranch';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import { fetchActiveSession } from '@/domain/open-till/openTillQueries';
import { useSessionStore } from '@/domain/open-till/sessionStore';
import type { PosSession } from '@/domain/open-till/types';
import { useActiveOrderStore } from '@/domain/sales/cart/activeOrderStore';
import type { StoredCart } from '@/domain/sales/cart/types';
import { emptyCart } from '@/domain/sales/checkout/given-up/giveUpCart';
import { sellerNow } from '@/domain/sales/payments/sellerNow';
import { whoCharges } from '@/domain/sales/payments/whoCharges';
import { hasOpenLayer } from '@/ui/overlay/layers';
import { isActiveBranch, TILL_NOTICE } from './activeTill';
import { discardedCash } from './closingNotes';
import { DISCARDED_SALES } from './isClosingUnchecked';
import { fetchClosedSession, isSessionOpen } from './tillQueries';

/** By which a device knows that it closes a till itself: the live link may tell of it before the answer. */
export const CLOSING_TILL = ['close-till'];

export type Closing = {
  sessionId: string;
  dto: { countedCash: number; closingNotes?: string };
  /** Cash in the drawer whose sales the service doesn't have yet. */
  setAside?: number;
  /** Where each cashier has a till, those sales wait for whoever took the money. */
  hasOwnTills?: boolean;
};

/** What the device had when somebody closed a till on it. */
export type BeforeClosing = {
  /** The till, if the device sold on it. */
  own: PosSession | null;
  /** The sale in the cart that ends with the till, as people were told. */
  cart: string | null;
};

/** A colleague may have closed the till with another count. */
const isResultOf = ({ dto }: Closing, { countedCash }: PosSession) =>
  toDecimal(countedCash || 0).equals(dto.countedCash);

const withDifference = (text: string, { difference }: PosSession) =>
  difference == null || difference === '' ? text : `${text} · diferencia ${formatCLP(difference)}`;

function closedToast(closing: Closing, closed: PosSession): AddToastOptions {
  if (isResultOf(closing, closed)) {
    return {
      title: 'Caja cerrada',
      description: withDifference(`Sesión #${closed.id.slice(0, 8)}`, closed),
      color: 'success',
      dedupeKey: TILL_NOTICE,
    };
  }
  const count = withDifference(`Se cerró con ${formatCLP(closed.countedCash)} contados`, closed);
  return {
    title: 'La caja ya estaba cerrada',
    description: `${count}. Tu conteo no se guardó.`,
    color: 'warning',
    dedupeKey: TILL_NOTICE,
  };
}

/** Tells how a till came out that somebody closed here. */
export function tellHowClosed(closing: Closing, closed: PosSession) {
  // The notes were lost with the count, and nobody else knows of that cash.
  const isNoted = closed.closingNotes?.includes(DISCARDED_SALES);
  if (!isResultOf(closing, closed) && !isNoted) discardedCash.leave(closed.id, closed.locationId);
  addToast(closedToast(closing, closed));
}

/** Where the device sold on that till, the terminal shows how it came out until somebody has read it. */
export function endOnDevice(closing: Closing, closed: PosSession, { own, cart }: BeforeClosing) {
  if (!own || !isActiveBranch(own.locationId)) return;
  const { activeSession, setLastClosedSession } = useSessionStore.getState();
  const isNextOpen = activeSession !== null && activeSession.id !== closed.id;
  // The terminal has no place for the last one's summary then.
  if (!isNextOpen) setLastClosedSession(closed);
  // A guest may be paying for it, and it would be gone under the press that charges it.
  if (isNextOpen && hasOpenLayer()) return;
  // No line may slip into the next till, unless a colleague closed this one under the sale, or it went on since.
  const isSame = cart !== null && cart === saleOf(useActiveOrderStore.getState());
  if (isSame && isResultOf(closing, closed)) emptyCart();
}

/** Tells one sale from another, and from the same one with other products, hands or guests, or about to be paid. */
export const saleOf = ({ items, filledBy, committedOfflineId, place, attachedOrder }: StoredCart) =>
  [
    filledBy?.id,
    committedOfflineId,
    place.tableId,
    attachedOrder?.id ?? place.accountId,
    ...items.map((line) => `${line.localId} ${line.quantity}`),
  ].join();

/** In the next drawer, the money would be too much until its sales arrive. */
export function tellToSetAside({ setAside = 0, hasOwnTills }: Closing) {
  if (setAside === 0) return;
  const till = hasOwnTills ? 'la próxima caja de quien las cobró' : 'la caja que esté abierta';
  addToast({
    title: `Apartá ${formatCLP(setAside)} del cajón`,
    description: `Son de ventas sin subir. Cuando suban, se suman a ${till}: poné ese dinero ahí.`,
    color: 'warning',
    timeout: 0,
    dedupeKey: 'set-aside',
  });
}

/** For a till that is closed while nobody could read how: tells it once the line is back. */
export async function tellOnceRead(client: QueryClient, closing: Closing, before: BeforeClosing) {
  addToast({
    title: 'La caja está cerrada',
    description: 'Todavía no se pudo leer con qué diferencia.',
    color: 'warning',
    dedupeKey: TILL_NOTICE,
  });
  tellToSetAside(closing);
  const { sessionId } = closing;
  const closed = await client
    .fetchQuery({
      queryKey: [...sessionKeys.all, 'closing', sessionId],
      queryFn: async () => (await fetchClosedSession(sessionId)) ?? null,
      retry: READINGS,
      staleTime: 0,
    })
    .catch(() => null);
  if (!closed) return;
  endOnDevice(closing, closed, before);
  tellHowClosed(closing, closed);
}

/** About a minute, with growing pauses. */
const READINGS = 6;

/**
 * The till that this device sells on is closed, or no longer the user's. That takes the terminal away,
 * perhaps in front of a customer, unless there is a next one already.
 */
export function tellOfClosedTill(client: QueryClient, sessionId: string, next?: PosSession | null) {
  const closings = client
    .getMutationCache()
    .findAll({ mutationKey: CLOSING_TILL })
    .map(({ state }) => ({
      ...state,
      closing: state.variables as Closing | undefined,
      before: state.context as BeforeClosing | undefined,
    }))
    .filter(({ closing }) => closing?.sessionId === sessionId);
  // This device closes the till itself: its own request tells how that went.
  if (closings.some(({ status }) => status !== 'error')) return;
  const unanswered = closings.findLast(({ error }) => mayBeDone(error));
  if (unanswered?.closing && unanswered.before) {
    void tellOnceRead(client, unanswered.closing, unanswered.before);
    return;
  }
  discardedCash.leave(sessionId);
  if (!next) void tellWhyLost(sessionId);
}

async function tellWhyLost(sessionId: string) {
  const [isOpen, active] = await Promise.all([
    isSessionOpen(sessionId).catch(() => false),
    fetchActiveSession().catch(() => null),
  ]);
  const [title, toDo] = isOpen
    ? ['Ahora cada cajero vende en su propia caja', 'abrí la tuya']
    : ['La caja se cerró desde otro dispositivo', 'hay que abrir otra'];
  const hasOther = active !== null && active.id !== sessionId;
  await branchWorkDone();
  const sale = saleInCart();
  const { permissions, activeBranchId } = useCurrentUserStore.getState();
  const mayOpen = hasPermission(permissions, 'POS_OPEN_SESSION', activeBranchId);
  // The terminal says the same to whoever has nothing else to lose.
  if (!mayOpen && !hasOther && !sale) return;
  const goal = sale?.goal ?? 'seguir vendiendo';
  const wayOn = hasOther
    ? `Hay otra caja abierta: podés ${goal} en ella.`
    : `Para ${goal}${mayOpen ? ` ${toDo}` : ', pedile a un encargado que abra otra'}.`;
  const notice = addToast({
    title,
    description: sale ? `${sale.text} y sigue en el carrito. ${wayOn}` : wayOn,
    color: 'warning',
    dedupeKey: TILL_NOTICE,
    ...(sale && { timeout: 0 }),
  });
  if (sale) endWithCart(notice);
}

/** Whoever goes on in a till that a colleague has opened would read that it wasn't saved, and enter it again. */
function endWithCart(notice: string) {
  const leave = useActiveOrderStore.subscribe(({ items }) => {
    if (items.length > 0) return;
    leave();
    dismissNotice(notice);
  });
}

function saleInCart() {
  const { items, grandTotal } = useActiveOrderStore.getState();
  if (items.length === 0) return null;
  const amount = grandTotal().toNumber();
  // Any till will do.
  const takesMoney = !whoCharges({ ...sellerNow(), till: undefined }, { amount });
  return takesMoney
    ? { goal: 'cobrarla', text: `La venta de ${formatCLP(amount)} no se terminó de cobrar` }
    : { goal: 'guardarlo', text: `El pedido de ${formatCLP(amount)} no se guardó` };
}
