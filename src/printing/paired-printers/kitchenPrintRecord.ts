const MAX_REMEMBERED = 500;

/** The kitchen tickets that came out since the app started, the oldest first. */
const printed = new Set<string>();
const printing = new Map<string, Promise<void>>();

/** Does nothing for a ticket that came out before, and joins a print of it that is under way. */
export async function printOnce(ticket: string, print: () => Promise<void>): Promise<void> {
  if (printed.has(ticket)) return;
  const running = printing.get(ticket) ?? printAndRemember(ticket, print);
  printing.set(ticket, running);
  await running.finally(() => printing.delete(ticket));
}

export async function printAndRemember(ticket: string, print: () => Promise<void>) {
  await print();
  printed.add(ticket);
  const [oldest] = printed;
  if (printed.size > MAX_REMEMBERED && oldest) printed.delete(oldest);
}
