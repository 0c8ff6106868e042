/** A measurement is the cost of `run` as a multiple of `baseline`, both taken in the same run. */
export type Bench = { name: string; run: Work; baseline: Work; limit: number };

/** What a measurement came to. Its ratio may not be above its limit. */
export type Result = { name: string; ratio: number; limit: number; detail: string };

type Work = () => void | Promise<void>;

const number = new Intl.NumberFormat('en', { maximumFractionDigits: 1 });

const ROUNDS = 15;
const ROUND_MS = 20;

const callsWithin = async (work: Work, milliseconds: number) => {
  const end = performance.now() + milliseconds;
  let calls = 0;
  while (performance.now() < end) {
    await repeat(work, 1);
    calls++;
  }
  return calls;
};

/** Waits only for work that is not done yet: for quick work the wait would be most of the cost. */
const repeat = async (work: Work, calls: number) => {
  for (let call = 0; call < calls; call++) {
    const pending = work();
    if (pending) await pending;
  }
};

const secondsPerCall = async (work: Work, calls: number) => {
  const start = performance.now();
  await repeat(work, calls);
  return (performance.now() - start) / 1000 / calls;
};

export const median = (values: readonly number[]) =>
  [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;

/** Both sides take turns, so that a busy machine slows them alike. */
export async function measure({ name, run, baseline, limit }: Bench): Promise<Result> {
  const runCalls = await callsWithin(run, ROUND_MS);
  const baselineCalls = await callsWithin(baseline, ROUND_MS);
  const rounds: { run: number; baseline: number }[] = [];
  for (let round = 0; round < ROUNDS; round++) {
    rounds.push({
      run: await secondsPerCall(run, runCalls),
      baseline: await secondsPerCall(baseline, baselineCalls),
    });
  }
  const perSecond = 1 / median(rounds.map((round) => round.run));
  return {
    name,
    ratio: median(rounds.map((round) => round.run / round.baseline)),
    limit,
    detail: `${number.format(perSecond)} a second`,
  };
}
