/*
 * Fills the state with the history of a chain by calling the other seeds in a fixed order. Goods
 * and suppliers come before purchases, and sales before the web orders and loyalty points that are
 * made from them.
 */
import type { Service } from '../../engine/service';
import { foresee } from '../../flows/demandForecast';
import { rowsOf } from '../../state';
import { addAuditLogs } from '../auditLogs';
import { BRANCHES, RESTAURANT } from '../businesses';
import { addTables } from '../floor';
import { addResale, addSuppliers } from '../inventory';
import { addBefore } from './addBefore';
import { addColleagues, addShifts } from './colleagues';
import { addBookings, addOpinions, addRegulars } from './guests';
import { addOldPromotions, addOldPurchases, addPackaging, addPlans, bakeBread } from './office';
import { addWebOrders, openTheirTills, sellForYears } from './sales';
import { SHOP_STOCK, SHOP_SUPPLIERS } from './shopGoods';

/** The towns of the branches that were opened since. */
export const TOWNS = [
  'Ñuñoa',
  'Maipú',
  'Rancagua',
  'Talca',
  'Concepción',
  'Temuco',
  'Valdivia',
  'Osorno',
];

/** What is left in the books when a chain of ten branches has sold for years, and runs a shop. */
export function fillYears(service: Service): void {
  const { state, clock } = service;
  // Read once and passed on, because colleagues and till keepers are matched by the position of
  // the branch in this list.
  const branches = rowsOf(state.branches, RESTAURANT);
  addBefore(state.members, () => addColleagues(state, branches));
  addBefore(state.tables, () => {
    for (const { id } of branches) if (id !== BRANCHES.center) addTables(state, id);
  });
  addPackaging(state);
  addResale(service, SHOP_STOCK);
  addSuppliers(state, SHOP_SUPPLIERS);
  const opening = new Date(clock.now().getTime() - 3 * 365 * 24 * 60 * 60_000).toISOString();
  // Moves the stock movements that exist so far to the opening, three years ago. It has to run
  // before bakeBread, whose movements must keep their own times.
  for (const movement of state.stockMovements.values()) movement.createdAt = opening;
  bakeBread(service);
  foresee(service, RESTAURANT);
  addOldPurchases(service);
  addOldPromotions(service);
  addPlans(service);
  sellForYears(service, branches);
  addWebOrders(service);
  openTheirTills(service, branches);
  addRegulars(service);
  addOpinions(service);
  addBookings(service);
  addShifts(service);
  addAuditLogs(service, 100);
}
