/*
 * Runs the search against a fake radio and fake timers. `startScan` keeps its two callbacks in
 * `radio`, so a test can report a device or a refusal itself, and `stopScan` sets `radio` back to
 * null. `wait()` without a time lets pending promises go on.
 */
import type { BluetoothClient } from '@/platform/bluetooth/types';
import { createPrinterSearch } from './createPrinterSearch';

type Scan = Parameters<BluetoothClient['startScan']>;
type Radio = { report: Scan[0]; fail: Scan[1] };

let radio: Radio | null;
const startScan = jest.fn<Promise<void>, Scan>(async (report, fail) => {
  radio = { report, fail };
});
const stopScan = async () => {
  radio = null;
};
const client = { state: async () => 'on', startScan, stopScan } as unknown as BluetoothClient;

let names: string[];
const hear = ({ name }: { name: string }) => void names.push(name);

beforeEach(() => {
  jest.useFakeTimers();
  startScan.mockClear();
  radio = null;
  names = [];
});
afterEach(() => jest.useRealTimers());

const wait = (milliseconds = 0) => jest.advanceTimersByTimeAsync(milliseconds);

it('frees the radio at once when a search is given up, also for one that still waits', async () => {
  const search = createPrinterSearch(client);
  const givenUp = [search.findAll(hear, 8000), search.findAll(hear, 8000)];
  await wait();
  search.stop();
  await wait();
  await Promise.all(givenUp);
  expect(radio).toBeNull();
  const next = search.findAll(hear, 8000);
  await wait();
  radio?.report({ id: 'till', name: 'MTP-II' });
  await wait(8000);
  await next;
  expect(names).toEqual(['MTP-II']);
  // One scan for the first search and one for `next`: the search that was still waiting returns
  // before it starts the radio.
  expect(startScan).toHaveBeenCalledTimes(2);
});

it('leaves the radio to a connection that looks for its printer', async () => {
  const search = createPrinterSearch(client);
  const connecting = search.findOne('till');
  await wait();
  const givenUp = search.findAll(hear, 8000);
  // Ends only the waiting `findAll`. Were the scan of `findOne` stopped too, `radio` would be null
  // and the report below would reach nobody.
  search.stop();
  await wait();
  radio?.report({ id: 'till', name: 'MTP-II' });
  await Promise.all([connecting, givenUp]);
});

it('tells when the radio refuses, instead of having heard nothing', async () => {
  const search = createPrinterSearch(client);
  // The expectation is attached before the radio fails, so the rejection never goes unhandled.
  const refused = expect(search.findAll(hear, 8000)).rejects.toThrow(/^La ubicación .* apagada/);
  await wait();
  radio?.fail('location-off');
  await wait(8000);
  await refused;
});
