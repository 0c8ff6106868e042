import { found } from '../engine/refusal';
import type { Service } from '../engine/service';
import { addApiKeys } from './apiKeys';
import { addAuditLogs } from './auditLogs';
import { addBranchPaymentMethods } from './branchPaymentMethods';
import { countByBranch } from './branchStock';
import { addBranches, addBusinesses, BRANCHES, CAFE, RESTAURANT } from './businesses';
import { addCatalog, addPaymentMethods, thousandProducts } from './catalog';
import { addCouriers } from './couriers';
import { addCustomers } from './customers';
import { fillTheRoom } from './evening';
import { addTables } from './floor';
import { addFollowers } from './followers';
import { addGiftCards } from './giftCards';
import { addInventory } from './inventory';
import { addLoyalty } from './loyalty';
import { serveLunch } from './lunch';
import { SAMPLE_MENU, type SampleCategory } from './menu';
import { addMenus } from './menus';
import { addOpeningCounts } from './openingCounts';
import { addInvitations, addPeople } from './people';
import { addPrinters } from './printers';
import { addPromotions } from './promotions';
import { addPurchaseOrders } from './purchaseOrders';
import { addQrPoints } from './qrPoints';
import { addQueue, addReservations, bookTheEvening } from './reservations';
import { addReviews } from './reviews';
import { orderAt } from './staff';
import { addStaffShifts } from './staffShifts';
import { addStations } from './stations';
import { addStorefrontPresets } from './storefrontPresets';
import { addTaxRates } from './taxRates';
import { openSampleTills } from './tills';
import { addWebsites } from './websites';
import { sellForAYear } from './year';
import { fillYears, TOWNS } from './years/fillYears';
import { changeCoins } from './years/office';
import { printTheirTickets } from './years/sales';
import { SHOP_MENU } from './years/shopGoods';

export type Situation =
  | 'open-till'
  | 'busy-lunch'
  | 'friday-evening'
  | 'booked-out'
  | 'new-business'
  | 'thousand-products'
  | 'full-year'
  | 'years';

const cafeMenu = SAMPLE_MENU.filter(({ name }) => ['Cafetería', 'Postres'].includes(name));

function openRestaurant(
  service: Service,
  menu: SampleCategory[] = SAMPLE_MENU,
  towns: readonly string[] = [],
): void {
  const { state } = service;
  addBusinesses(state);
  addBranches(state, towns);
  addPeople(state);
  addInvitations(state);
  addCatalog(state, RESTAURANT, menu);
  addPaymentMethods(state, RESTAURANT);
  addCatalog(state, CAFE, cafeMenu);
  addPaymentMethods(state, CAFE);
  addBranchPaymentMethods(state);
  addTables(state);
  addGiftCards(state);
  addLoyalty(state);
  addCouriers(state);
  addCustomers(state);
  addWebsites(state);
  addStorefrontPresets(state);
  addFollowers(service);
  addQrPoints(state);
  addTaxRates(state, RESTAURANT);
  addTaxRates(state, CAFE);
  addInventory(service);
  countByBranch(state, CAFE);
  addPurchaseOrders(service);
  addOpeningCounts(service);
  addReviews(service);
  addMenus(state);
  addPromotions(state);
  addPrinters(state);
  addStations(state);
  addApiKeys(state);
  addAuditLogs(service);
  addStaffShifts(service);
}

/** Where the service can start from. */
export const SITUATIONS: Record<Situation, (service: Service) => void> = {
  /** The restaurant opens: one till at the Centro branch, nothing sold yet. */
  'open-till': (service) => {
    openRestaurant(service);
    openSampleTills(service);
    addReservations(service);
  },
  /** Tables eat, orders cook, others come from outside. */
  'busy-lunch': (service) => {
    openRestaurant(service);
    openSampleTills(service);
    addReservations(service);
    serveLunch(service);
  },
  /** The same guests, in a room with joined, reserved and dirty tables. */
  'friday-evening': (service) => {
    openRestaurant(service);
    openSampleTills(service);
    addReservations(service);
    serveLunch(service);
    fillTheRoom(service);
  },
  /** Forty parties have reserved for today, and others wait at the door. */
  'booked-out': (service) => {
    openRestaurant(service);
    openSampleTills(service);
    addReservations(service);
    bookTheEvening(service);
    addQueue(service);
  },
  /** Somebody just signed up: no branch, no menu, no till. */
  'new-business': ({ state }) => {
    addBusinesses(state);
    addPeople(state);
    addPaymentMethods(state, RESTAURANT);
  },
  /** The same restaurant after a year, with lunch being served. What is paid at the counter is cooked, too. */
  'full-year': (service) => {
    openRestaurant(service);
    sellForAYear(service);
    openSampleTills(service);
    addReservations(service);
    serveLunch(service);
    const { settings } = found(service.state.branches.get(BRANCHES.center), 'the branch');
    settings.posOrderCompletionMode = 'AUTO_UNLESS_IN_KITCHEN';
  },
  /** Ten branches and a shop after years: hundreds or thousands of each record. Two tables eat; nobody calls. */
  years: (service) => {
    openRestaurant(service, [...SAMPLE_MENU, ...SHOP_MENU], TOWNS);
    fillYears(service);
    openSampleTills(service);
    changeCoins(service);
    addReservations(service);
    orderAt(service, '2', [['Pastel de choclo', 2]]);
    orderAt(service, '4', [['Cazuela de vacuno', 1]]);
    printTheirTickets(service);
  },
  /** For speed measurements. */
  'thousand-products': (service) => {
    openRestaurant(service, thousandProducts());
    openSampleTills(service);
  },
};
