import { CHANGES } from './changes';
import { officeCases, tryOffice } from './office';

// The stand-in tells of every price that has changed.
jest.spyOn(console, 'error').mockImplementation();

/** `node scripts/crash.mjs --office` tries every change against every kind of sale. */
it('a sale reaches the books, whatever the office changed before it was sent', async () => {
  const changes = Object.keys(CHANGES);
  const sample = changes.flatMap((change, place) => {
    const own = officeCases.filter((one) => one.change === change);
    return own[place % own.length] ?? [];
  });
  const found: string[] = [];
  await tryOffice(sample, (name, { problems }) => {
    for (const problem of problems) found.push(`${name}: ${problem}`);
  });
  expect(found).toEqual([]);
  // A minute, and ten where all cores are busy with something else.
}, 600_000);
