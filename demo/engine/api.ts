/*
 * Puts the whole demo API together as one Hono app. The order of registration is what decides
 * here: a request goes through the general middleware, then the routes that ask for no business
 * sign-in, then the check of the sign-in and the audit trail, and last the flows of a business. On
 * the way back the middlewares finish in reverse order. Whatever no flow answers ends in a 404
 * that is also logged.
 */
import { Hono } from 'hono';
import { cors } from 'hono/cors';
import { account } from '../flows/account';
import { apiKeys } from '../flows/apiKeys';
import { approvals } from '../flows/approvals';
import { auditLogs } from '../flows/auditLogs';
import { branches } from '../flows/branches';
import { branchSetup } from '../flows/branchSetup';
import { branchStock } from '../flows/branchStock';
import { branchStores } from '../flows/branchStores';
import { cashMovements } from '../flows/cashMovements';
import { catalog } from '../flows/catalog';
import { courierAccounts } from '../flows/courierAccounts';
import { customDomain } from '../flows/customDomain';
import { customers } from '../flows/customers';
import { deliveries } from '../flows/deliveries';
import { deliveryConfigs } from '../flows/deliveryConfigs';
import { demandForecast } from '../flows/demandForecast';
import { followers } from '../flows/followers';
import { giftCards } from '../flows/giftCards';
import { homeSummary } from '../flows/homeSummary';
import { inventoryItems } from '../flows/inventoryItems';
import { invitations } from '../flows/invitations';
import { kdsPublic } from '../flows/kdsPublic';
import { kdsScreens } from '../flows/kdsScreens';
import { loyaltyAccounts } from '../flows/loyaltyAccounts';
import { loyaltyProgram } from '../flows/loyaltyProgram';
import { me } from '../flows/me';
import { media, mediaFiles } from '../flows/media';
import { menuPlans } from '../flows/menuPlans';
import { menus } from '../flows/menus';
import { onlineOrders } from '../flows/onlineOrders';
import { openingCounts } from '../flows/openingCounts';
import { orderSplits } from '../flows/orderSplits';
import { orders } from '../flows/orders';
import { ownDeliveries } from '../flows/ownDeliveries';
import { paymentMethods } from '../flows/paymentMethods';
import { paymentSurcharges } from '../flows/paymentSurcharges';
import { payments } from '../flows/payments';
import { printers } from '../flows/printers';
import { printJobs } from '../flows/printJobs';
import { production } from '../flows/production';
import { promotions } from '../flows/promotions';
import { publicPurchaseOrders, purchaseOrders } from '../flows/purchaseOrders';
import { pushDevices } from '../flows/pushDevices';
import { qrPoints } from '../flows/qrPoints';
import { recipes } from '../flows/recipes';
import { refunds } from '../flows/refunds';
import { reports } from '../flows/reports/reports';
import { resale } from '../flows/resaleStock';
import { reservations } from '../flows/reservations';
import { reviews } from '../flows/reviews';
import { roles } from '../flows/roles';
import { serviceCalls } from '../flows/serviceCalls';
import { signIn } from '../flows/signIn';
import { staffShifts } from '../flows/staffShifts';
import { storefrontPresets } from '../flows/storefrontPresets';
import { suppliers } from '../flows/suppliers';
import { tables } from '../flows/tables';
import { tableVisits } from '../flows/tableVisits';
import { taxDocuments } from '../flows/taxDocuments';
import { taxRates } from '../flows/taxRates';
import { teamInvitations } from '../flows/teamInvitations';
import { tenantSettings } from '../flows/tenantSettings';
import { tills } from '../flows/tills';
import { userAccess } from '../flows/userAccess';
import { users } from '../flows/users';
import { website } from '../flows/website';
import { requireBusiness } from './access';
import { answerByHabit } from './answerByHabit';
import { API_ROOT } from './apiRoot';
import { auditTrail } from './auditTrail';
import { Refusal } from './refusal';
import type { Api, Env, Flow, Service } from './service';
import type { Switches } from './switches';

/** For everybody, or with rules of their own about who may pass. */
const openFlows: Flow[] = [signIn, account, invitations, kdsPublic, publicPurchaseOrders];
/** For people signed in to a business. */
const businessFlows: Flow[] = [
  me,
  branches,
  branchSetup,
  branchStores,
  tenantSettings,
  auditLogs,
  apiKeys,
  users,
  userAccess,
  roles,
  staffShifts,
  teamInvitations,
  catalog,
  paymentMethods,
  paymentSurcharges,
  tills,
  approvals,
  payments,
  refunds,
  orders,
  orderSplits,
  taxDocuments,
  promotions,
  tables,
  tableVisits,
  onlineOrders,
  serviceCalls,
  homeSummary,
  reports,
  media,
  cashMovements,
  courierAccounts,
  customers,
  followers,
  deliveries,
  deliveryConfigs,
  giftCards,
  loyaltyAccounts,
  loyaltyProgram,
  ownDeliveries,
  website,
  customDomain,
  storefrontPresets,
  qrPoints,
  reservations,
  resale,
  inventoryItems,
  branchStock,
  openingCounts,
  suppliers,
  purchaseOrders,
  recipes,
  production,
  demandForecast,
  reviews,
  menus,
  menuPlans,
  taxRates,
  printers,
  printJobs,
  pushDevices,
  kdsScreens,
];

export function createApi(service: Service, switches: Switches): Api {
  const api = new Hono<Env>().basePath(API_ROOT);
  // Outermost, so that errors and refusals carry the CORS headers, too. It answers a preflight by
  // itself, which matters because a browser sends that one without the Authorization header that
  // requireBusiness wants.
  api.use(
    cors({
      origin: (origin) => origin,
      credentials: true,
      exposeHeaders: ['Retry-After', 'X-Locked-Until', 'Content-Disposition'],
      maxAge: 600,
    }),
  );
  // If this one answers without going on, neither the sign-in check nor any flow runs, and
  // answerByHabit doesn't touch the answer.
  api.use(switches.middleware);
  // Stands before the flows because it sets 'settings' for them and rewrites their JSON once they
  // are done.
  api.use(answerByHabit(service));
  // Hono turns a thrown error into the response at the step that threw it. Middleware further out
  // therefore goes on after its next() as usual and sees the status, which is how auditTrail can
  // tell a refused change from one that was made.
  api.onError((error, c) => {
    if (error instanceof Refusal) return c.json(error.body, error.status, error.extras.headers);
    // Anything but a Refusal is unexpected: the details go to the console, the client gets only a
    // plain 500.
    console.error(`demo: ${c.req.method} ${c.req.path} failed:`, error);
    return c.json({ statusCode: 500, message: 'Internal server error' }, 500);
  });

  api.get('/health', (c) => c.json({ status: 'ok' }));
  // Read from the settings at each request, so a changed release is told without a new app.
  api.get('/app-release', (c) => c.json(service.settings.release));
  // Before requireBusiness, so these routes are reached without its token.
  mediaFiles(api, service);
  // A route that answers here ends the chain: requireBusiness and auditTrail don't run for it, and
  // its changes are not written down. A flow moved from this list to the other starts to need a
  // business token.
  for (const flow of openFlows) flow(api, service);
  api.use(requireBusiness(service));
  // Has to come after requireBusiness, since it takes the account and the tenant from 'caller'. It
  // also finishes before answerByHabit, so it reads the id from the answer as the flow wrote it.
  api.use(auditTrail(service));
  // Where two flows match the same method and path, the earlier one in the list answers.
  for (const flow of businessFlows) flow(api, service);
  // Must stay last, as it matches every method and path. It lies behind requireBusiness: an
  // unknown path gives 401 without a sign-in, and with one, for example, "Cannot GET
  // /api/nothing".
  api.all('*', (c) => {
    const call = `${c.req.method} ${c.req.path}`;
    console.error(`demo: nobody answers ${call}`);
    return c.json({ statusCode: 404, message: `Cannot ${call}`, error: 'Not Found' }, 404);
  });
  return api;
}
