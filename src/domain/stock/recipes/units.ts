import { toDecimal } from '@/core/money/money';

/** The units of one kind, with what each holds of the smallest common one. */
const FAMILIES: readonly Readonly<Record<string, number>>[] = [
  { mg: 0.001, g: 1, kg: 1000 },
  { ml: 1, l: 1000 },
];

const plain = (unit: string) => unit.trim().toLowerCase();

const familyOf = (unit: string) => FAMILIES.find((family) => Object.hasOwn(family, plain(unit)));

/** The units in which a quantity may be typed whose item is kept in the given one. */
export function siblingUnits(unit: string): string[] {
  const family = familyOf(unit);
  return family ? Object.keys(family) : [unit];
}

/** Null for units of different kinds: the quantity then stays as typed. */
export function convertUnit(value: number, from: string, to: string): number | null {
  if (plain(from) === plain(to)) return value;
  const family = familyOf(from);
  const size = family?.[plain(from)];
  const targetSize = family?.[plain(to)];
  if (!size || !targetSize) return null;
  return toDecimal(value).times(size).div(targetSize).toNumber();
}
