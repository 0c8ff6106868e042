const MAX_REMEMBERED = 500;

type Dish = { id: string };
type Print<Item extends Dish> = (dishes: Item[]) => Promise<void>;

/** The kitchen tickets that came out since the app started, the oldest first. */
const printed = new Set<string>();
const printing = new Map<string, Promise<void>>();
/** Dishes whose ticket failed. By the next time another printer may have taken over their station. */
const owed = new Set<string>();

export const kitchenTicketKey = (orderId: string, deviceId: string) => `${orderId}:${deviceId}`;

/** Whether a printer of this device, or the given one, has made a kitchen ticket of the order. */
export const hasKitchenTicket = (orderId: string, deviceId = '') =>
  [...printed].some((ticket) => ticket.startsWith(kitchenTicketKey(orderId, deviceId)));

/** Whether the ticket of a dish failed here, and has not come out since. */
export const isOwed = ({ id }: Dish) => owed.has(id);

/** Of a ticket that came out before, or is coming out now, prints only what is owed. */
export async function printOnce<Item extends Dish>(
  ticket: string,
  dishes: Item[],
  print: Print<Item>,
) {
  while (printing.has(ticket)) await printing.get(ticket);
  const left = printed.has(ticket) ? dishes.filter(({ id }) => owed.has(id)) : dishes;
  if (left.length === 0) return;
  const running = printAndRemember(ticket, left, print).finally(() => printing.delete(ticket));
  printing.set(ticket, running);
  await running;
}

export async function printAndRemember<Item extends Dish>(
  ticket: string,
  dishes: Item[],
  print: Print<Item>,
) {
  try {
    await print(dishes);
  } catch (error) {
    for (const { id } of dishes) owed.add(id);
    throw error;
  }
  for (const { id } of dishes) owed.delete(id);
  printed.add(ticket);
  const [oldest] = printed;
  if (printed.size > MAX_REMEMBERED && oldest) printed.delete(oldest);
}
