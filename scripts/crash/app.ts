// The process that gets killed: the app's own checkout, queue and API client, on a device made of files.
import './fastClock';
import { configureApiClient, setEnvConfig, setSessionBridge } from '@/core/api/apiClient';
import { compareClocks } from '@/core/dates/serviceClock';
import { hydrateUserFromLogin, useCurrentUserStore } from '@/core/session/currentUserStore';
import '@/core/device/writeBehindStorage';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { tokenStore } from '@/core/session/tokenStore';
import type { BusinessSession } from '@/core/session/types';
import {
  listOfflineSales,
  type OfflineSale,
} from '@/domain/sales/offline-queue/decisions/offlineSales';
import { changeOfflineSales } from '@/domain/sales/offline-queue/decisions/offlineSalesList';
import { onOwnBill } from '@/domain/sales/offline-queue/decisions/waysOut';
import { startOfflineQueue } from '@/domain/sales/offline-queue/sending/offlineQueue';
import { getSyncStore } from '@/domain/sales/offline-queue/storage/syncStore';
import '@/start-up/steps/cart';
import { setLine } from '../../tests/device/network';
import {
  addToCart,
  type CartOfSale,
  type Charge,
  cartDishes,
  charge,
  type Dishes,
  fillCart,
  openTill,
  readCart,
} from './cashRegister';
import { workOnUnsent } from './office/unsentDesk';
import { queueSale, type SampleSale } from './sampleSales';
import { hearLateNotices } from './sweep/notices';
import { pairPrinter, waitForPapers } from './sweep/printer';
import { type AtDesk, type Seen, workAtDesk } from './sweep/workAtDesk';

/** What the cashier does with the till. Nobody ever presses a retry. */
export type Action =
  | { do: 'start'; apiUrl: string }
  | { do: 'signIn'; session: BusinessSession }
  | { do: 'chooseBranch'; branchId: string }
  | { do: 'sell'; sale: SampleSale }
  | { do: 'setLine'; isUp: boolean }
  | { do: 'look' }
  | { do: 'openTill'; sessionId?: string; locationId?: string }
  | { do: 'fillCart'; cart: CartOfSale }
  | { do: 'addToCart'; dishes: Dishes }
  | { do: 'lookAtCart' }
  | { do: 'charge'; charge: Charge }
  | { do: 'repeatBrokenRequests' }
  | { do: 'workOnUnsent' }
  | { do: 'billApart' }
  | { do: 'pairPrinter' }
  | { do: 'waitForPapers' }
  | { do: 'hearLateNotices' }
  | AtDesk;

/**
 * True means done with nothing to tell, and null is what answerTo makes of a failure.
 */
export type Answer =
  readonly OfflineSale[] | readonly string[] | Dishes | true | string | Seen | null;

/**
 * Carries out one message of the parent process. Cases that end in break answer true, and the
 * others return what they found. The default receives what is left of the union, the actions of
 * AtDesk.
 */
async function perform(action: Action): Promise<Answer> {
  switch (action.do) {
    case 'start':
      // The cart is read to the end before the queue and the API client are set up.
      await readCart();
      start(action.apiUrl);
      break;
    case 'signIn':
      await signIn(action.session);
      break;
    case 'chooseBranch':
      useCurrentUserStore.getState().setActiveBranch(action.branchId);
      break;
    case 'sell':
      await queueSale(getSyncStore(), action.sale);
      break;
    case 'setLine':
      setLine(action.isUp);
      break;
    case 'look':
      return listOfflineSales(await getSyncStore().all());
    case 'openTill':
      openTill(action.sessionId, action.locationId);
      break;
    case 'fillCart':
      await fillCart(action.cart);
      break;
    case 'addToCart':
      await addToCart(action.dishes);
      break;
    case 'lookAtCart':
      return cartDishes();
    // Returned without await, yet a rejection still reaches the catch in answerTo, because the
    // promise of perform takes it over.
    case 'charge':
      return charge(action.charge);
    case 'billApart': {
      // Only orders that are held up get a bill of their own; the rest of the queue is left alone.
      const orders = listOfflineSales(await getSyncStore().all()).filter(
        ({ isHeldUp }) => isHeldUp,
      );
      await changeOfflineSales(orders, onOwnBill);
      break;
    }
    case 'workOnUnsent':
      return workOnUnsent();
    case 'pairPrinter':
      pairPrinter();
      break;
    case 'waitForPapers':
      return waitForPapers();
    case 'hearLateNotices':
      return hearLateNotices();
    case 'repeatBrokenRequests':
      repeatBrokenRequests();
      break;
    default:
      return workAtDesk(action);
  }
  return true;
}

/**
 * Holds no await, so no timer or network reply can come between starting the queue and configuring
 * the client it sends through.
 */
function start(apiUrl: string) {
  setPermissionEnforcement(true);
  startOfflineQueue();
  setEnvConfig({ apiBaseUrl: apiUrl, appOrigin: '' });
  setSessionBridge({
    getActiveBranchId: () => useCurrentUserStore.getState().activeBranchId,
    onSessionRehydrate: () => {},
  });
  // The client keeps no tokens of its own here: it asks tokenStore, and renewed ones go back there
  // through persist.
  configureApiClient({
    getAccessToken: tokenStore.getAccessToken,
    getRefreshToken: tokenStore.getRefreshToken,
    onRefreshed: tokenStore.persist,
    // A logout asked for by the client changes nothing here; tokens and user are cleared in
    // signIn.
    onLogout: () => {},
  });
}

/**
 * The old tokens and user go first, so that nothing of the last session mixes with the new one.
 * The new tokens are stored before the user is set: a kill in between leaves tokens without a
 * user, never a new user with the old tokens.
 */
async function signIn(session: BusinessSession) {
  await tokenStore.clear();
  useCurrentUserStore.getState().clearUser();
  await tokenStore.persist(session.accessToken, session.refreshToken);
  // After a restart the tokens are old ones, which tell nothing of the time.
  compareClocks(Date.now());
  hydrateUserFromLogin(session);
}

/** As some browsers do by themselves, and whoever asked hears of the second answer only. */
function repeatBrokenRequests() {
  // Wraps whatever fetch is there at the time. Doing this twice would nest the wrappers, and a
  // broken request could then go out four times.
  const send = globalThis.fetch;
  globalThis.fetch = (...request) =>
    send(...request).catch((error) => {
      // fetch rejects with a TypeError when the network fails. An answer such as 500 does not
      // reject and is not repeated, and an abort is passed on. A second failure goes to the
      // caller.
      if (!(error instanceof TypeError)) throw error;
      return send(...request);
    });
}

// The checkout writes every refusal there.
console.error = () => {};

/** What fails is answered like a crash: the cashier does it again. */
const answerTo = (action: Action) => perform(action).catch(() => null);

// Messages are not lined up, and an answer doesn't say which action it belongs to. The parent has
// to wait for one answer before it sends the next action.
process.on('message', async (action: Action) => process.send?.(await answerTo(action)));
// Once the parent is gone or has cut the channel, the process ends itself, so that none is left
// running behind.
process.on('disconnect', () => process.exit());
