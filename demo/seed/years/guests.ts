/*
 * Gives the restaurant its guests: customers with loyalty accounts and gift cards, reviews and
 * bookings. All of it is spread over the 300 NAMES by index and remainder instead of by chance, so
 * it comes out the same each time. The points come from orders, so addRegulars needs the sales to
 * be in the state already.
 */
import { idOf } from '../../engine/ids';
import { searchText } from '../../engine/searchText';
import type { Service } from '../../engine/service';
import { bookLoyalty } from '../../flows/loyaltyBook';
import { totalsOf } from '../../flows/pricing';
import type { LoyaltyAccount } from '../../records/loyalty';
import { put, rowsOf } from '../../state';
import { BRANCHES, RESTAURANT } from '../businesses';
import { customerId } from '../customers';
import { bookOf } from '../reservations';
import { addBefore } from './addBefore';
import { NAMES } from './names';
import { serviceAt } from './serviceAt';

const DAY_MS = 24 * 60 * 60_000;
const EARNINGS = 700;
const TIMES = ['13:00', '13:30', '14:00', '20:00', '20:30', '21:00'];
const COMMENTS = ['Muy rico todo.', 'Llegó a tiempo.', 'Volvería a pedir.', 'Esperaba más.', null];

/** Customers, the points that they have earned, and the cards that they were given. */
export function addRegulars(service: Service): void {
  const { state, clock } = service;
  const daysAgo = (days: number) => new Date(clock.now().getTime() - days * DAY_MS).toISOString();
  const accounts = NAMES.map(({ firstName, lastName }, index): LoyaltyAccount => {
    const email = searchText(`${firstName}.${lastName}@correo.test`);
    // Index 1 gets +56971000137. The numbers differ for each guest, which matters because the id
    // of the account is made from them.
    const phone = `+569${String(71_000_000 + index * 137)}`;
    const customer = { id: customerId(email), tenantId: RESTAURANT, email, rut: null };
    put(state.customers, { ...customer, firstName, lastName, phone });
    return {
      id: idOf(`loyalty ${phone}`),
      tenantId: RESTAURANT,
      identifier: phone,
      customerId: customer.id,
      points: 0,
      lifetimePoints: 0,
      cashbackBalance: '0.00',
    };
  });
  addBefore(state.loyaltyAccounts, () => {
    for (const account of accounts) put(state.loyaltyAccounts, account);
  });
  // The last 700 orders in the table. Dealt out in turn to 300 accounts, they give the first
  // hundred three orders each and the others two.
  const orders = rowsOf(state.orders, RESTAURANT).slice(-EARNINGS);
  orders.forEach((order, index) => {
    const account = accounts[index % accounts.length];
    // One point for each full thousand: a total of 12990 earns 12.
    const points = Math.floor(Number(totalsOf(order).total) / 1000);
    // Booked as if it were the time of the order, not today.
    if (account) bookLoyalty(serviceAt(service, order.createdAt), account, order, 'EARN', points);
  });
  addBefore(state.giftCards, () => {
    NAMES.forEach((_, index) => {
      const digits = idOf(`gift card ${index}`).replaceAll('-', '').toUpperCase();
      // Every fourth card is used up. The others hold between 5000 and 30000, never more than the
      // initial balance: index 7 has 10000.
      const balance = index % 4 ? `${(index % 6) * 5000 + 5000}.00` : '0.00';
      // The first card is 600 days old and the last one two days, so they are stored from old to
      // new.
      put(state.giftCards, {
        id: idOf(`gift card ${digits}`),
        tenantId: RESTAURANT,
        code: `KOVA-${digits.slice(0, 4)}-${digits.slice(4, 8)}-${digits.slice(8, 12)}`,
        status: index % 4 ? 'ACTIVE' : 'DEPLETED',
        balance,
        initialBalance: '30000.00',
        expiresAt: null,
        createdAt: daysAgo(2 * (NAMES.length - index)),
      });
    });
  });
}

export function addOpinions({ state, clock }: Service): void {
  const products = rowsOf(state.products, RESTAURANT).slice(0, 40);
  NAMES.forEach(({ firstName }, index) => {
    // Ratings run from 5 down to 2, and every third review is unpublished. The first is a day old
    // and the last 300 days.
    put(state.reviews, {
      id: idOf(`review ${index}`),
      tenantId: RESTAURANT,
      productId: products[index % products.length]?.id ?? '',
      rating: 5 - (index % 4),
      customerFirstName: firstName,
      comment: COMMENTS[index % COMMENTS.length] ?? null,
      isPublished: index % 3 > 0,
      createdAt: new Date(clock.now().getTime() - (index + 1) * DAY_MS).toISOString(),
    });
  });
}

/** From three weeks ago on, and as far ahead. */
export function addBookings(service: Service): void {
  const add = bookOf(service);
  NAMES.forEach(({ name }, index) => {
    // Seven bookings a day, from day -21 to day 21.
    const day = Math.floor(index / 7) - 21;
    // Indexes 147 to 153 fall on today and are left out.
    if (day === 0) return;
    add(day, TIMES[index % TIMES.length] ?? '', name, 2 + (index % 5), {
      locationId: BRANCHES.center,
      status: day < 0 ? 'SEATED' : 'CONFIRMED',
    });
  });
}
