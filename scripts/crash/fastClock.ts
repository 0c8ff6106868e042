import { SPEED } from './speed';

/*
 * Lets the app live through the pauses of an outage within moments. All its processes show the same
 * time, also after a restart.
 */
const RealDate = Date;
const realSetTimeout = setTimeout;
const realClearTimeout = clearTimeout;
const since = Number(process.env.CLOCK_SINCE);

class FastDate extends RealDate {
  constructor(...given: [] | [number | string]) {
    super(given[0] ?? FastDate.now());
  }

  static override now() {
    return since + (RealDate.now() - since) * SPEED;
  }
}

globalThis.Date = FastDate as DateConstructor;
/**
 * The app waits three seconds for its storage, which are moments here: a busy machine may have stopped the process for
 * that long. What is about to be done is done before a timer goes off.
 */
const TURNS_BEFORE = 50;

const dropped = new WeakSet<object>();

function afterTurns(turns: number, work: () => void) {
  if (turns === 0) work();
  else setImmediate(afterTurns, turns - 1, work);
}

globalThis.setTimeout = ((work: (...given: []) => void, milliseconds = 0, ...given: []) => {
  const goOff = () => {
    if (!dropped.has(timer)) work(...given);
  };
  const timer = realSetTimeout(() => afterTurns(TURNS_BEFORE, goOff), milliseconds / SPEED);
  return timer;
}) as typeof setTimeout;

globalThis.clearTimeout = ((timer?: NodeJS.Timeout) => {
  if (timer instanceof Object) dropped.add(timer);
  realClearTimeout(timer);
}) as typeof clearTimeout;
