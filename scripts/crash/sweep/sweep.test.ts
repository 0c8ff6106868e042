import { sampleOf, sweep } from './sweep';

// The stand-in tells of every price that has changed.
jest.spyOn(console, 'error').mockImplementation();

/** `node scripts/crash.mjs --sweep` tries every fault at every request. */
it('people pay what the service books, whatever goes wrong', async () => {
  const found: string[] = [];
  await sweep(sampleOf, (name, { problems }) => {
    for (const problem of problems) found.push(`${name}: ${problem}`);
  });
  expect(found).toEqual([]);
}, 600_000);
