import { appendFileSync, existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/*
 * What has come out of the printer beside a device. It is there whatever happens to the app, and the app can't look
 * at it.
 */
const fileOf = (deviceFolder: string) => join(deviceFolder, '..', 'papers');

export const putOut = (deviceFolder: string, paper: string) =>
  appendFileSync(fileOf(deviceFolder), `${paper}\n`);

export function papersAt(deviceFolder: string): string[] {
  const file = fileOf(deviceFolder);
  return existsSync(file) ? readFileSync(file, 'utf8').trimEnd().split('\n') : [];
}
