import { withinLimit } from '../api/timeLimit';

/** What a request gets that must not be sent twice: a busy service may take that long. */
export type Patience = { timeout: number };
export const PATIENCE: Patience = { timeout: 90_000 };
/** People stop waiting before, and hear that it is still on its way. */
const LONGEST_WAIT_MS = 15_000;

type Outcome<Answer> = { answer: Answer } | { refusal: unknown };

/** A request that goes on when people have stopped waiting for it. */
export type Sending<Answer> = {
  end: Promise<Outcome<Answer>>;
  /** Missing while it is on its way. */
  outcome?: Outcome<Answer>;
  /** How many wait for it at this moment. */
  waiting: number;
};

export function startSending<Answer>(request: Promise<Answer>): Sending<Answer> {
  const settle = (outcome: Outcome<Answer>) => {
    sending.outcome = outcome;
    return outcome;
  };
  const end = request.then(
    (answer) => settle({ answer }),
    (refusal: unknown) => settle({ refusal }),
  );
  const sending: Sending<Answer> = { end, waiting: 0 };
  return sending;
}

export const isUnderWay = ({ outcome }: Sending<unknown>) => outcome === undefined;
export const refusalOf = ({ outcome }: Sending<unknown>) =>
  outcome && 'refusal' in outcome ? outcome.refusal : undefined;
export const isAwaited = ({ waiting }: Sending<unknown>) => waiting > 0;

/** Fails like a request without an answer once people have waited long enough. */
export async function answerInTime<Answer>(sending: Sending<Answer>): Promise<Answer> {
  sending.waiting += 1;
  try {
    const limit = { milliseconds: LONGEST_WAIT_MS, pausesForPeople: true };
    const outcome = await withinLimit(sending.end, limit);
    if ('refusal' in outcome) throw outcome.refusal;
    return outcome.answer;
  } finally {
    sending.waiting -= 1;
  }
}
