import { readdirSync, readlinkSync, rmSync, symlinkSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';

export const LOCK = '.lock';

export const lockFile = (folder: string, name: string) =>
  join(folder, `${encodeURIComponent(name)}${LOCK}`);

/** Runs the task while no other process does so under the same name. */
export async function withFileLock<Result>(
  folder: string,
  name: string,
  task: () => Promise<Result>,
): Promise<Result> {
  const file = lockFile(folder, name);
  while (!take(file)) await wait(1);
  try {
    return await task();
  } finally {
    rmSync(file);
  }
}

/** For whoever has killed the process that held them. */
export function openLocksOf(pid: number | undefined, folder: string) {
  for (const name of readdirSync(folder)) {
    const file = join(folder, name);
    if (name.endsWith(LOCK) && holderOf(file) === String(pid)) rmSync(file);
  }
}

/** Null once it has been released. */
function holderOf(file: string): string | null {
  try {
    return readlinkSync(file);
  } catch {
    return null;
  }
}

/** A link appears together with what it says, so that nobody dies between the two. */
function take(file: string): boolean {
  try {
    symlinkSync(String(process.pid), file);
    return true;
  } catch {
    return false;
  }
}
