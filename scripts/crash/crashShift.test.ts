/*
 * Runs both kinds of shift with fixed seeds and expects an empty list of problems from each.
 */
import { checkoutShift } from './checkoutShift';
import { crashShift } from './crashShift';

/** `node scripts/crash.mjs` does the same with many more seeds and crashes. */
it('every sale arrives once and fully paid, or tells why it can not', async () => {
  const shifts = [
    { seed: 1, lostAnswers: 0 },
    { seed: 2, lostAnswers: 0.3 },
    { seed: 3, lostAnswers: 0.1, judgesRepeats: true },
    { seed: 4, lostAnswers: 0.1, habits: 'other' as const },
  ];
  const outcomes = await Promise.all(
    shifts.map(async (shift) => ({
      shift,
      ...(await crashShift({ ...shift, sales: 60, crashes: 4 })),
    })),
  );
  // Each outcome carries its shift, so a mismatch shows the seed to repeat. The count of crashes
  // is compared too: a run that used fewer than its 4 kills fails.
  expect(outcomes).toEqual(shifts.map((shift) => ({ shift, problems: [], crashes: 4 })));
}, 600_000);

it('the checkout sells every cart once, with network and without', async () => {
  const shift = { seed: 1, sales: 25, crashes: 5, lostAnswers: 0.3 };
  expect(await checkoutShift(shift)).toEqual({ problems: [], crashes: 5 });
}, 600_000);
