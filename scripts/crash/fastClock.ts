import { SPEED } from './speed';

/*
 * Lets the app live through the pauses of an outage within moments. All its processes show the same
 * time, also after a restart.
 */
const RealDate = Date;
const realSetTimeout = setTimeout;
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
globalThis.setTimeout = ((work: () => void, milliseconds = 0, ...given: []) =>
  realSetTimeout(work, milliseconds / SPEED, ...given)) as typeof setTimeout;
