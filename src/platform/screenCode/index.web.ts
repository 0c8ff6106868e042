import { filesOfPath } from './filesOfPath';
import { allLateCode, fetchLostCode, type LateCode, whenArrived } from './lateCode';
import { screenFiles } from './screenFiles';
import type { ScreenCode } from './types';

/** Leaves the network and the processor to the first screen. */
const REST_DELAY_MS = 3000;
const RETRY_MS = 15_000;
/** A screen without its rows is of little use, and drawing it twice takes longer than a short wait. */
const PARTS_PATIENCE_MS = 500;
/** As many lost files are the line's fault: the next ones would be lost, too. */
const LOST_BY_LINE = 3;

const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

const whenIdle = () => new Promise((resolve) => requestIdleCallback(resolve, { timeout: 500 }));

/** Brings a screen with the parts that it asks for at once. */
async function load(path: string) {
  const files = filesOfPath([...screenFiles.keys()], path);
  await Promise.all(files.map((file) => screenFiles.get(file)?.fetch()));
  await Promise.race([whenArrived(), pause(PARTS_PATIENCE_MS)]);
}

export const screenCode = {
  load,
  // A screen opened for the first time would need the network, which a sale must not, and show
  // nothing for a third of a second even where the code is at hand.
  async loadRest(first) {
    await whenIdle();
    await load(first);
    await fetchSheets();
    await pause(REST_DELAY_MS);
    while (!(await fetchAll())) await pause(RETRY_MS);
  },
} satisfies ScreenCode;

/** Those that the screens at hand open, and what they bring in their turn. */
async function fetchSheets() {
  const screens = new Set<LateCode<unknown>>(screenFiles.values());
  for (let known = 0; known < allLateCode.length; ) {
    const next = allLateCode.slice(known);
    known = allLateCode.length;
    await Promise.all(next.map((code) => screens.has(code) || code.fetch()));
  }
}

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
