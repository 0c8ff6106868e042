/**
 * Turns the number rules of a group into a Spanish sentence, after putting the limits in order: a
 * negative minimum counts as 0, and a maximum below the minimum is raised to it. With a minimum of
 * 3 and a maximum of 1, both become 3 and the choice reads "elige exactamente 3 opciones". An
 * optional group with a minimum above 0 says that it may be skipped, since the minimum then holds
 * only if it is used.
 */
type DescribedRules = {
  minSelect: number;
  maxSelect: number;
  required: boolean;
  freeIncluded: number;
};

/** What the rules of a group ask of the customer, in one sentence. */
export function describeModifierRules({
  minSelect,
  maxSelect,
  required,
  freeIncluded,
}: DescribedRules): string {
  const least = Math.max(0, minSelect);
  const most = Math.max(least, maxSelect);
  const mayOmit = !required && least > 0;
  const choice = describeChoice(least, most);
  return [
    mayOmit ? `Puede omitir este grupo; si lo usa, ${choice}` : `El cliente ${choice}`,
    required ? 'obligatorio' : 'opcional',
    ...(freeIncluded > 0 ? [`${options(freeIncluded)} gratis, el resto se cobra`] : []),
  ].join(' · ');
}

/**
 * Expects 0 <= least <= most. Zero is tested first, or else 0 and 0 would read "elige exactamente
 * 0 opciones". Then 2 and 2 gives "exactamente", 0 and 3 gives "hasta 3 opciones", and 1 and 3
 * gives "entre 1 y 3 opciones".
 */
function describeChoice(least: number, most: number) {
  if (most === 0) return 'no elige nada';
  if (least === most) return `elige exactamente ${options(most)}`;
  return least === 0 ? `elige hasta ${options(most)}` : `elige entre ${least} y ${options(most)}`;
}

/**
 * Only 1 takes the singular.
 */
const options = (count: number) => `${count} ${count === 1 ? 'opción' : 'opciones'}`;
