/** A measurement is the cost of `run` as a multiple of `baseline`, both taken in the same run. */
export type Bench = { name: string; run(): void; baseline(): void; limit: number };

const ROUNDS = 15;
const ROUND_MS = 20;

const callsWithin = (work: () => void, milliseconds: number) => {
  const end = performance.now() + milliseconds;
  let calls = 0;
  while (performance.now() < end) {
    work();
    calls++;
  }
  return calls;
};

const secondsPerCall = (work: () => void, calls: number) => {
  const start = performance.now();
  for (let call = 0; call < calls; call++) work();
  return (performance.now() - start) / 1000 / calls;
};

const median = (values: number[]) =>
  values.sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? Number.NaN;

/** Both sides take turns, so that a busy machine slows them alike. */
export function measure({ run, baseline }: Bench) {
  const runCalls = callsWithin(run, ROUND_MS);
  const baselineCalls = callsWithin(baseline, ROUND_MS);
  const rounds = Array.from({ length: ROUNDS }, () => ({
    run: secondsPerCall(run, runCalls),
    baseline: secondsPerCall(baseline, baselineCalls),
  }));
  return {
    ratio: median(rounds.map((round) => round.run / round.baseline)),
    perSecond: 1 / median(rounds.map((round) => round.run)),
  };
}
