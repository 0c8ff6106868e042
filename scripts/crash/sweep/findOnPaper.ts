import type { AppWindow } from '../appWindow';
import type { Dishes } from '../cashRegister';

/** By which a cook asks before making the same again. */
const IS_MARKED = /PUEDE ESTAR REPETIDA/;

/** What the kitchen never hears of, or makes twice, once nothing waits to be printed any more. */
export async function findOnPaper(
  window: AppWindow,
  sold: Dishes,
  { isPast = false },
): Promise<string[]> {
  let left = await window.waitForPapers();
  // The app may be killed over the last of its requests.
  while (!left) left = await window.waitForPapers();
  const papers = window.papers();
  return [
    ...left,
    ...Object.entries(sold).flatMap(([dish, quantity]) => {
      // The service may write names in capitals.
      const line = `${quantity} x ${dish}`.toUpperCase();
      const [first, ...others] = papers.filter((paper) => paper.toUpperCase().includes(line));
      if (!first) return isPast ? [] : [`the kitchen has no paper of ${dish}`];
      const again = others.filter((paper) => !IS_MARKED.test(paper));
      return again.map((paper) => `the kitchen makes it again: ${paper}`);
    }),
  ];
}
