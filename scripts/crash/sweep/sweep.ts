import type { Habits } from '#demo/engine/habits';
import { inParallel } from '../inParallel';
import { faultsOf, handOversOf, nameOf, nextStepsOf, waitsOf } from './cases';
import { type Case, type Outcome, serve } from './serve';
import { WAYS, type WayName } from './ways';

/** Each way undisturbed, then with what `pick` leaves of all that can happen to it. */
export async function sweep(
  pick: (cases: Case[]) => Case[],
  onServed: (name: string, outcome: Outcome) => void,
  habits?: Habits,
) {
  const serveAll = (
    cases: readonly Case[],
    onOutcome?: (customer: Case, outcome: Outcome) => void,
  ) =>
    inParallel(
      cases,
      async (demo, customer) => {
        const outcome = await serve(demo, customer);
        onOutcome?.(customer, outcome);
        onServed(nameOf(customer), outcome);
      },
      habits,
    );

  const faults: Case[] = [];
  const ways = Object.keys(WAYS) as WayName[];
  await serveAll(
    ways.map((way) => ({ way })),
    ({ way }, { calls }) => faults.push(...faultsOf(way, calls)),
  );
  /** Where the first press does it all the same, nobody does anything else. */
  const unnoticed = new Set<Case>();
  await serveAll(pick(faults), (customer, { story }) => {
    if (story.length === 1) unnoticed.add(customer);
  });
  const noticed = faults.filter((one) => !unnoticed.has(one));
  const undisturbed = ways.map((way): Case => ({ way }));
  await serveAll(
    pick([
      ...noticed.flatMap(nextStepsOf),
      ...faults.flatMap(handOversOf),
      ...[...undisturbed, ...faults].flatMap(waitsOf),
    ]),
  );
}

/** One case of each way, the same ones in every run: by their places all faults get their turn. */
export const sampleOf = (cases: readonly Case[]): Case[] =>
  Object.keys(WAYS).flatMap((way, place) => {
    const own = cases.filter((one) => one.way === way);
    return own[(place * STRIDE) % own.length] ?? [];
  });
const STRIDE = 11;
