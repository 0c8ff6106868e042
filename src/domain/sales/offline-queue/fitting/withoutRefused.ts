import { derivePaymentOfflineId } from '@/core/offline-ids/offlineIds';
import { type CartUnits, canAddUnits } from '@/domain/catalog/availability/headroom';
import {
  indexAvailabilityByProduct,
  type VariantAvailability,
} from '@/domain/catalog/availability/variantAvailability';
import { dishNamed } from '@/domain/orders/withDishName';
import { refusalOf } from '../../requests/refusal';
import type { SendRequest } from '../../requests/serverRecords';
import { FRESH, type OrderPart, type QueuedSale, UNDECIDED } from '../storage/queuedSale';
import { whyNotCooked } from '../why-it-waits/whyItIsHeldUp';

/**
 * What can be cooked goes to the kitchen without the dish that is refused, which is left to people. Null where
 * nothing else is ordered, or nobody can tell which dish it is.
 */
export async function withoutRefused(
  request: SendRequest,
  sale: QueuedSale,
  refusal: unknown,
): Promise<Partial<QueuedSale> | null> {
  if (!refusalOf(refusal).isAboutDish) return null;
  const places = await refusedPlaces(request, sale, refusal);
  if (places.length === 0 || places.length === sale.order?.items.length) return null;
  return leaveOut(sale, new Map(places.map((place) => [place, refusal])));
}

/** An order without some of its lines, each of which is left to people with the reason. */
export function leaveOut(
  { order, missing = [], ...sale }: QueuedSale,
  refusals: ReadonlyMap<number, unknown>,
): Partial<QueuedSale> {
  if (!order) return {};
  const refused = [...refusals].map(([refusedPlace, refusal]) => {
    const part = partOf({ ...sale, order }, (place) => place === refusedPlace);
    return { ...part, error: whyNotCooked(part, refusal) };
  });
  return {
    ...partOf({ ...sale, order }, (place) => !refusals.has(place)),
    missing: [...missing, ...refused],
  };
}

async function refusedPlaces(
  request: SendRequest,
  { order, shown, kitchenTicket }: QueuedSale,
  refusal: unknown,
): Promise<number[]> {
  const items = order?.items ?? [];
  const name = dishNamed(refusal, shown?.lines.map((line) => line.name) ?? []);
  if (name) return items.flatMap((_, place) => (shown?.lines[place]?.name === name ? place : []));
  if (refusalOf(refusal).code !== 'INSUFFICIENT_STOCK') return [];
  const rows = (await request('product-recipes/availability', 'GET')) as VariantAvailability[];
  const bySize = rows.map((row) => ({ ...row, remaining: row.remaining ?? null }));
  const stock = { byProduct: indexAvailabilityByProduct(bySize), bySize };
  const cooked: CartUnits[] = [];
  return items.flatMap((item, place) => {
    const line: CartUnits = {
      ...item,
      bundleParts: [...(kitchenTicket?.dishes.items[place]?.components ?? [])],
    };
    const soldWith = [line, ...(line.bundleParts ?? [])];
    const lines = [...cooked, line];
    if (!soldWith.every((one) => canAddUnits(lines, stock, one, 0))) return place;
    cooked.push(line);
    return [];
  });
}

/** Its lines are the same ones in the request, as people know them, and on the kitchen's ticket. */
function partOf(
  { order, shown, kitchenTicket, toldPrices }: OrderPart,
  isMeant: (place: number) => boolean,
): OrderPart {
  const some = <Line>(lines: readonly Line[]) => lines.filter((_, place) => isMeant(place));
  return {
    order: { ...order, items: some(order.items) },
    shown: shown && { ...shown, lines: some(shown.lines) },
    kitchenTicket: kitchenTicket && {
      ...kitchenTicket,
      dishes: { ...kitchenTicket.dishes, items: some(kitchenTicket.dishes.items) },
    },
    toldPrices: toldPrices && some(toldPrices),
  };
}

/** One of them, with the lines of all. */
function together(
  { order, shown, kitchenTicket, toldPrices }: OrderPart,
  parts: readonly OrderPart[],
): OrderPart {
  const all = <Line>(linesOf: (part: OrderPart) => readonly Line[] | undefined) =>
    parts.flatMap((part) => linesOf(part) ?? []);
  return {
    order: { ...order, items: all((part) => part.order.items) },
    shown: shown && { ...shown, lines: all((part) => part.shown?.lines) },
    kitchenTicket: kitchenTicket && {
      ...kitchenTicket,
      dishes: { ...kitchenTicket.dishes, items: all((part) => part.kitchenTicket?.dishes.items) },
    },
    toldPrices: toldPrices && all((part) => part.toldPrices),
  };
}

/** Where the rest isn't cooked either, people decide about all of it. */
export function withMissing(sale: QueuedSale): QueuedSale {
  const { order, orderId, missing = [], error } = sale;
  if (!order || orderId || missing.length === 0) return sale;
  const reasons = [...missing.map((part) => part.error), error];
  const rest = { ...sale, order };
  return {
    ...sale,
    ...together(rest, [...missing, rest]),
    missing: undefined,
    error: reasonsText(reasons),
  };
}

const reasonsText = (reasons: readonly (string | null)[]) =>
  [...new Set(reasons)].filter(Boolean).join('. ');

/** Once the rest has arrived: an order of its own for the same guests, about which people decide. */
export function missingOrder(sale: QueuedSale): QueuedSale | null {
  const { missing = [], orderId } = sale;
  const [first] = missing;
  if (!first || !orderId) return null;
  const { order, shown, kitchenTicket, toldPrices } = together(first, missing);
  const offlineId = derivePaymentOfflineId(order.offlineId, 'missing');
  return {
    ...sale,
    ...FRESH,
    ...UNDECIDED,
    order: { ...order, offlineId },
    shown,
    // The ticket of the rest is out.
    kitchenTicket: kitchenTicket && { ...kitchenTicket, id: offlineId },
    toldPrices,
    error: `${reasonsText(missing.map(({ error }) => error))}. Lo demás del pedido ya salió`,
    obstacle: 'dish',
    orderId: undefined,
    seat: { isTaken: true, accountIds: [orderId] },
    missing: undefined,
  };
}
