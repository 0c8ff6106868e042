import type Decimal from 'decimal.js';
import { formatCLP } from '@/core/money/money';

/** Before the names and sums in a closing's notes. */
const HEADING = 'el resto lo tenían repartidores: ';

/** Before the names of those whose account was still open, though their cash was in the drawer. */
const HANDED_OVER = 'Ya habían entregado su efectivo: ';

type Carrying = {
  name: string;
  /** Empty where nobody has said. */
  kept: string;
};

/** The only place where the next till, on whichever device, finds what couriers still had. */
export function noteOfCourierCash(found: Decimal, couriers: readonly Carrying[]) {
  const carrying = couriers.filter(({ kept }) => Number(kept) > 0);
  const others = couriers.filter(({ kept }) => kept !== '' && Number(kept) === 0);
  const sums = carrying.map(({ name, kept }) => `${name} ${formatCLP(kept)}`).join(', ');
  return [
    sums && `En el cajón había ${formatCLP(found)}; ${HEADING}${sums}`,
    others.length > 0 && `${HANDED_OVER}${others.map(({ name }) => name).join(', ')}`,
  ]
    .filter(Boolean)
    .join(' · ');
}

/** What a courier still had when a till closed, or null where its notes don't say. */
export function courierCashNoted(notes: string | null | undefined, name: string): number | null {
  if (notes?.split(HANDED_OVER).at(1)?.split(', ').includes(name)) return 0;
  const noted = notes?.split(HEADING).at(1);
  const sum = noted && `, ${noted}`.split(`, ${name} $`).at(1);
  return sum ? Number(/^[\d.]*/.exec(sum)?.[0].replaceAll('.', '')) : null;
}
