// Shifts in which everything goes wrong, a few at a time, or every single fault by itself.
import { availableParallelism } from 'node:os';
import { parseArgs } from 'node:util';
import { isHabits } from '#demo/engine/habits';
import { checkoutShift } from './checkoutShift';
import { crashShift } from './crashShift';
import { nameOfCase, officeCases, tryOffice } from './office/office';
import { nameOf } from './sweep/cases';
import { sweep } from './sweep/sweep';
import { tryPairs } from './sweep/tryPairs';

const { values } = parseArgs({
  options: {
    seeds: { type: 'string', default: '50' },
    /** The first seed, to repeat a run that failed: --from 17 --seeds 1, or --from 17 --pairs 1 */
    from: { type: 'string', default: '1' },
    /** Each way to take or give money, each of its requests, each fault, and what people do then. */
    sweep: { type: 'boolean', default: false },
    /** So many pairs of such faults, drawn by lot. */
    pairs: { type: 'string' },
    /** Each change of the office against each kind of sale that waits on a device. */
    office: { type: 'boolean', default: false },
    /** What the service of a sweep does where services differ: `usual` or `other`. */
    habits: { type: 'string', default: 'usual' },
    /** Only what has this in its name, told in full: --sweep --only "gift card | POST pos-orders 1" */
    only: { type: 'string' },
  },
});

const first = Number(values.from);

async function runShifts(): Promise<number> {
  const last = first + Number(values.seeds) - 1;
  let next = first;
  let failures = 0;

  async function worker() {
    while (next <= last) {
      const seed = next++;
      const lostAnswers = seed % 2 === 0 ? 0.3 : 0;
      const judgesRepeats = seed % 4 === 0;
      const about = [
        lostAnswers && ', 30 % of the answers lost',
        judgesRepeats && ', repeats judged',
      ]
        .filter(Boolean)
        .join('');
      const outcomes = {
        queue: await crashShift({ seed, sales: 200, crashes: 20, lostAnswers, judgesRepeats }),
        checkout: await checkoutShift({ seed, sales: 60, crashes: 12, lostAnswers, judgesRepeats }),
      };
      for (const [part, { problems, crashes }] of Object.entries(outcomes)) {
        const result = problems.length ? 'FAILED' : 'ok';
        console.log(`${result}  seed ${seed}, ${part}: ${crashes} crashes${about}`);
        for (const problem of problems) console.log(`        ${problem}`);
        if (problems.length) failures++;
      }
    }
  }
  await Promise.all(Array.from({ length: Math.ceil(availableParallelism() / 2) }, worker));
  return failures;
}

type OnDone = (name: string, outcome: { problems: string[]; story: string[] }) => void;

/** Answers how many of all cases failed. */
async function runCases(runAll: (onDone: OnDone) => Promise<void>): Promise<number> {
  const { only } = values;
  // The stand-in tells of every price that has changed.
  console.error = () => {};
  let count = 0;
  let failures = 0;
  const tell: OnDone = (name, { problems, story }) => {
    count++;
    if (problems.length) failures++;
    if (problems.length || (only && name.includes(only))) {
      console.log(`${problems.length ? 'FAILED' : 'ok'}  ${name}`);
      for (const problem of problems) console.log(`        ${problem}`);
      if (only) for (const press of story) console.log(`          ${press}`);
    }
  };
  await runAll(tell);
  console.log(`${count - failures} of ${count} cases ended exact`);
  return failures;
}

const isWanted = (name: string) => values.only === undefined || name.includes(values.only);

const runSweep = () =>
  runCases((tell) => {
    const { habits } = values;
    if (!isHabits(habits)) throw new Error(`Unknown habits "${habits}": usual, other`);
    return sweep((cases) => cases.filter((one) => isWanted(nameOf(one))), tell, habits);
  });

const runPairs = () => {
  const seeds = Array.from({ length: Number(values.pairs) }, (_, index) => first + index);
  return runCases((tell) => tryPairs(seeds, isWanted, tell));
};

const runOffice = () =>
  runCases((tell) =>
    tryOffice(
      officeCases.filter((one) => isWanted(nameOfCase(one))),
      tell,
    ),
  );

const run = values.pairs
  ? runPairs
  : values.sweep
    ? runSweep
    : values.office
      ? runOffice
      : runShifts;
void run().then((failures) => process.exit(failures ? 1 : 0));
