import { mayBeDone } from '@/core/errors/failedWrite';

const MOST_ATTEMPTS = 10;
/** Devices that correct the same thing at the same moment look again at different ones. */
const LONGEST_PAUSE_MS = 4000;

type Correction = {
  /** What is missing until all is right, or too much of it; 0 when nothing is. */
  due: () => Promise<number>;
  /** Books one step of it. Whether that was done, and how often, `due` tells. */
  book: (due: number) => Promise<unknown>;
};

/**
 * Puts something right that several devices may be putting right at this moment, over lines on which requests
 * repeat. Answers whether there was something left to do.
 */
export async function settleTogether({ due, book }: Correction): Promise<boolean> {
  let missing = await due();
  if (missing === 0) return false;
  for (let attempt = 0; attempt < MOST_ATTEMPTS; attempt += 1) {
    await book(missing).catch((error) => {
      if (!mayBeDone(error)) throw error;
    });
    if ((await due()) === 0) return true;
    await new Promise((goOn) => setTimeout(goOn, Math.random() * LONGEST_PAUSE_MS));
    missing = await due();
    if (missing === 0) return true;
  }
  throw new Error('It does not come to rest.');
}
