import type Decimal from 'decimal.js';
import { formatCLP } from '@/core/money/money';

/** Before the names and sums in a closing's notes. */
const HEADING = 'el resto lo tenían repartidores: ';

/** Before the heading, where whoever closed the till could not see the couriers' accounts. */
const UNCHECKED = 'según quien cerró, sin comprobar, ';

/** Before the names of those whose account was still open, though their cash was in the drawer. */
const HANDED_OVER = 'Ya habían entregado su efectivo: ';

type Carrying = {
  name: string;
  /** Empty where nobody has said. */
  kept: string;
};

/** The only place where the next till, on whichever device, finds what couriers still had. */
export function noteOfCourierCash(
  found: Decimal,
  couriers: readonly Carrying[],
  isChecked: boolean,
) {
  const carrying = couriers.filter(({ kept }) => Number(kept) > 0);
  const others = couriers.filter(({ kept }) => kept !== '' && Number(kept) === 0);
  const sums = carrying.map(({ name, kept }) => `${name} ${formatCLP(kept)}`).join(', ');
  const heading = isChecked ? HEADING : `${UNCHECKED}${HEADING}`;
  return [
    sums && `En el cajón había ${formatCLP(found)}; ${heading}${sums}`,
    others.length > 0 && `${HANDED_OVER}${others.map(({ name }) => name).join(', ')}`,
  ]
    .filter(Boolean)
    .join(' · ');
}

type Notes = string | null | undefined;

/** What people had typed themselves stands before it, in whatever words. */
const textAfter = (heading: string, notes: Notes) => notes?.split(heading).slice(1).at(-1);

/** What a courier still had when a till closed, or null where its notes don't say. */
export function courierCashNoted(notes: Notes, name: string): number | null {
  if (textAfter(HANDED_OVER, notes)?.split(', ').includes(name)) return 0;
  const sum = `, ${textAfter(HEADING, notes)}`.split(`, ${name} $`).at(1);
  return sum ? pesosIn(sum) : null;
}

/** Whether a till was closed on the mere word of whoever counted it. */
export const isCourierCashUnchecked = (notes: Notes) =>
  notes?.includes(`${UNCHECKED}${HEADING}`) ?? false;

const pesosIn = (text: string) => Number(/^[\d.]*/.exec(text)?.[0].replaceAll('.', ''));
