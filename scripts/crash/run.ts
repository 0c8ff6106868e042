// Many crash shifts, a few at a time. Every second one also loses answers.
import { availableParallelism } from 'node:os';
import { parseArgs } from 'node:util';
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
      const { problems, crashes } = await crashShift({
        seed,
        sales: 200,
        crashes: 20,
        lostAnswers,
      });
      const about = `${crashes} crashes${lostAnswers ? ', 30 % of the answers lost' : ''}`;
      console.log(`${problems.length ? 'FAILED' : 'ok'}  seed ${seed}: ${about}`);
      for (const problem of problems) console.log(`        ${problem}`);
      if (problems.length) failures++;
    }
  }
  await Promise.all(Array.from({ length: Math.ceil(availableParallelism() / 2) }, worker));
  process.exit(failures > 0 ? 1 : 0);
}

void main();
