/*
 * Pairs each change of the office with the kinds of sale it is tried on, names each pair, and
 * hands the pairs to tryChange through inParallel, passing on each outcome under its name.
 */
import type { Demo } from '#demo/startDemo';
import { inParallel } from '../inParallel';
import { CHANGES, type Change, type ChangeName } from './changes';
import { KINDS, type Kind } from './soldLunch';
import { type OfficeCase, tryChange } from './tryChange';

export const officeCases: readonly OfficeCase[] = (Object.keys(CHANGES) as ChangeName[]).flatMap(
  (change) => {
    // A change that lists no kinds of its own meets all of KINDS.
    const { kinds = Object.keys(KINDS) as Kind[] }: Change = CHANGES[change];
    return kinds.map((kind) => ({ change, kind }));
  },
);

export const nameOfCase = ({ change, kind }: OfficeCase) => `${change} | ${kind}`;

type Outcome = Awaited<ReturnType<typeof tryChange>>;

export const tryOffice = (
  cases: readonly OfficeCase[],
  onTried: (name: string, outcome: Outcome) => void,
) =>
  inParallel(cases, async (demo: Demo, one) =>
    onTried(nameOfCase(one), await tryChange(demo, one)),
  );
