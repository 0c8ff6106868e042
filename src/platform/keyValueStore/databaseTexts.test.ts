/*
 * Writes one key twice to a fake database that refuses every text, and expects both promises to
 * reject.
 */
import { databaseTexts } from './databaseTexts';

jest.mock('./otherWindows', () => ({ tellOtherWindows: () => undefined }));
jest.mock('./transact', () => ({
  transact: async (_mode: string, ask: (texts: object) => unknown[]) => {
    const refuse = () => {
      throw new Error('quota');
    };
    await Promise.resolve();
    return ask({ put: refuse });
  },
}));

it('tells nobody that a text is kept when neither it nor the next one of its key has room', async () => {
  Object.assign(globalThis, { document: { visibilityState: 'visible' } });
  const first = databaseTexts.setItem('cart', 'paid');
  // Lets the first batch leave before the second text comes, so that they are written apart and
  // the first finds the newer text in `latest`.
  await Promise.resolve();
  const second = databaseTexts.setItem('cart', 'next');
  const ends = await Promise.allSettled([first, second]);
  expect(ends.map(({ status }) => status)).toEqual(['rejected', 'rejected']);
});
