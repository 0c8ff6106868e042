// Runs every *.bench.ts beside it and fails when one costs more than its limit allows.
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { pathToFileURL } from 'node:url';
import { type Bench, measure } from './measure';

const number = new Intl.NumberFormat('en', { maximumFractionDigits: 1 });

async function main() {
  const files = readdirSync(__dirname).filter((file) => file.endsWith('.bench.ts'));
  let slow = 0;
  for (const file of files) {
    const { benches }: { benches: Bench[] } = await import(
      pathToFileURL(join(__dirname, file)).href
    );
    for (const bench of benches) {
      const { ratio, perSecond } = await measure(bench);
      if (ratio > bench.limit) slow++;
      const verdict = ratio > bench.limit ? 'TOO SLOW' : 'ok';
      console.log(
        `${verdict}  ${bench.name}: ${number.format(ratio)}x (at most ${bench.limit}x), ${number.format(perSecond)} a second`,
      );
    }
  }
  process.exit(slow > 0 ? 1 : 0);
}

void main();
