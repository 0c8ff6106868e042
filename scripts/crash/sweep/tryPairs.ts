import type { Habits } from '#demo/engine/habits';
import type { Demo } from '#demo/startDemo';
import { inParallel } from '../inParallel';
import { createRandom } from '../random';
import { faultsOf, handOversOf, nameOf, nextStepsOf, pairsOf, waitsOf } from './cases';
import { type Outcome, serve } from './serve';
import { WAYS, type WayName } from './ways';

/** Two faults for each seed, and what the cashier does after the first. The same seed draws the same ones. */
export async function tryPairs(
  seeds: readonly number[],
  isWanted: (name: string) => boolean,
  onServed: (name: string, outcome: Outcome) => void,
  habits?: Habits,
) {
  const ways = Object.keys(WAYS) as WayName[];
  /** When nothing goes wrong. */
  const callsOf = new Map<WayName, Promise<string[]>>();
  const tryOne = async (demo: Demo, seed: number) => {
    const random = createRandom(seed);
    const draw = <One>(all: readonly One[]) => all[random.below(all.length)] as One;
    const way = draw(ways);
    const calls = callsOf.get(way) ?? serve(demo, { way }).then((outcome) => outcome.calls);
    callsOf.set(way, calls);
    // A read that fails first leaves nobody in doubt.
    const writes = (await calls).filter((call) => !call.startsWith('GET'));
    const pair = draw(faultsOf(way, writes).flatMap(pairsOf));
    const steps = [nextStepsOf, handOversOf, waitsOf].flatMap((stepsOf) => stepsOf(pair));
    const customer = draw([pair, ...steps]);
    const name = `seed ${seed}: ${nameOf(customer)}`;
    if (isWanted(name)) onServed(name, await serve(demo, customer));
  };
  await inParallel(seeds, tryOne, habits);
}
