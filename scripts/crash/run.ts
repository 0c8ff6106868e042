// Many crash shifts, a few at a time: of the queue, and of the checkout. Every second one also loses answers.
import { availableParallelism } from 'node:os';
import { parseArgs } from 'node:util';
import { checkoutShift } from './checkoutShift';
import { crashShift } from './crashShift';

const { values } = parseArgs({
  options: {
    seeds: { type: 'string', default: '50' },
    /** The first seed, to repeat a run that failed: --from 17 --seeds 1 */
    from: { type: 'string', default: '1' },
  },
});

async function main() {
  const first = Number(values.from);
  const last = first + Number(values.seeds) - 1;
  let next = first;
  let failures = 0;

  async function worker() {
    while (next <= last) {
      const seed = next++;
      const lostAnswers = seed % 2 === 0 ? 0.3 : 0;
      const about = lostAnswers ? ', 30 % of the answers lost' : '';
      const outcomes = {
        queue: await crashShift({ seed, sales: 200, crashes: 20, lostAnswers }),
        checkout: await checkoutShift({ seed, sales: 60, crashes: 12, lostAnswers }),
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
  process.exit(failures > 0 ? 1 : 0);
}

void main();
