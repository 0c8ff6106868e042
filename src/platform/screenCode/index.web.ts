import { filesOfPath } from './filesOfPath';
import { allLateCode, fetchLostCode } from './lateCode';
import { screenFiles } from './screenFiles';
import type { ScreenCode } from './types';

/** Leaves the network and the processor to the first screen. */
const REST_DELAY_MS = 3000;
const RETRY_MS = 15_000;
/** As many lost files are the line's fault: the next ones would be lost, too. */
const LOST_BY_LINE = 3;

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

export const screenCode = {
  load: (path) =>
    Promise.all(filesOfPath([...screenFiles.keys()], path).map((f) => screenFiles.get(f)?.fetch())),
  // A screen opened for the first time would need the network, which a sale must not, and show
  // nothing for a third of a second even where the code is at hand.
  async loadRest() {
    await pause(REST_DELAY_MS);
    while (!(await fetchAll())) await pause(RETRY_MS);
  },
} satisfies ScreenCode;

async function fetchAll() {
  let lost = 0;
  for (const code of allLateCode) {
    await new Promise((resolve) => requestIdleCallback(resolve));
    if (!(await code.fetch())) lost++;
    if (lost === LOST_BY_LINE) break;
  }
  return lost === 0;
}

window.addEventListener('online', fetchLostCode);
