/** Of those that are set: 0 and nothing mean no limit. */
export function smallestLimit(...limits: readonly (number | undefined)[]): number | undefined {
  const set = limits.filter((limit) => limit && limit > 0) as number[];
  return set.length > 0 ? Math.min(...set) : undefined;
}

/** The table is named first: at another one there may be room. */
export function partySizeProblem(partySize: number, ofTable: number, largest = Infinity) {
  if (partySize <= largest) return undefined;
  if (ofTable > 0 && partySize > ofTable) {
    return `Esta mesa admite ${ofTable} ${ofTable === 1 ? 'persona' : 'personas'}.`;
  }
  return `La sucursal acepta grupos de hasta ${largest} personas.`;
}
