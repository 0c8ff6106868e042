import type Decimal from 'decimal.js';
import { formatCLP } from '@/core/money/money';

/** Before the names and sums in a closing's notes. */
const HEADING = 'el resto lo tenían repartidores: ';

type Carrying = { name: string; kept: string };

/** The only place where the next till, on whichever device, finds what couriers still had. */
export function noteOfCourierCash(found: Decimal, couriers: readonly Carrying[]) {
  const carrying = couriers.filter(({ kept }) => Number(kept) > 0);
  if (carrying.length === 0) return null;
  const names = carrying.map(({ name, kept }) => `${name} ${formatCLP(kept)}`).join(', ');
  return `En el cajón había ${formatCLP(found)}; ${HEADING}${names}`;
}

/** What a courier still had when a till closed, or null where its notes don't say. */
export function courierCashNoted(notes: string | null | undefined, name: string): number | null {
  const noted = notes?.split(HEADING).at(1);
  const sum = noted && `, ${noted}`.split(`, ${name} $`).at(1);
  return sum ? Number(/^[\d.]*/.exec(sum)?.[0].replaceAll('.', '')) : null;
}
