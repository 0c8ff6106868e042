import type { Fault, Received, Switches } from '#demo/engine/switches';

type Stumble = Pick<Fault, 'method' | 'path'> & {
  /** Whether this is the call that it begins with. */
  begins?: (call: Received) => boolean;
  /** False where the work isn't done either. */
  isDone?: boolean;
  /** What fails from then on; everything when absent. */
  rest?: string;
};

/**
 * The service does the work and answers 500, to that and to all that follows, until the switches are cleared. Answers
 * what ends it before.
 */
export function stumbleAfter(
  switches: Switches,
  { begins = () => true, isDone = true, rest = '**', ...call }: Stumble,
) {
  const answer = { status: 500 };
  let isDown = false;
  const when = (received: Received) => {
    isDown = begins(received);
    return isDown;
  };
  switches.add({ ...call, ...(isDone && { lose: 'answer' }), answer, when });
  switches.add({ path: rest, times: 999, answer, when: () => isDown });
  return () => {
    isDown = false;
  };
}
