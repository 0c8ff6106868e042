/*
 * Pins down which payloads a station prints, what passes for a list of jobs, and which pages are
 * requested to find the newest ones. The last test puts a paged queue of its own behind
 * `apiClient.get` and records each page number, so it checks the requests as well as the jobs.
 */
import { apiClient } from '@/core/api/apiClient';
import type { PendingResponse } from '@/core/api/httpClient';
import { isPrintableJob } from './jobTypes';
import type { PrintJobType } from './PrintJob';
import { parsePrintJobList } from './printJobQueries';
import { newestPrintJobs } from './printJobsApi';

// The type decides along with the payload: lines with a total of '1000' pass as TICKET_CLIENTE,
// but not as COMANDA_COCINA or PRE_CUENTA.
it.each<[PrintJobType, unknown, boolean]>([
  ['TICKET_CLIENTE', { lines: [], total: '1000' }, true],
  ['REIMPRESION', { lines: [], total: 1000 }, false],
  ['REIMPRESION_COMANDA', { lines: [] }, true],
  ['COMANDA_COCINA', { lines: [], total: '1000' }, false],
  ['COMANDA_COCINA', { lines: [], payments: [] }, false],
  ['COMANDA_COCINA', null, false],
  ['TEST', {}, true],
  ['PRE_CUENTA', { lines: [], total: '1000' }, false],
])('a station prints %s with %j: %s', (type, payloadJson, isPrintable) => {
  expect(isPrintableJob({ type, payloadJson })).toBe(isPrintable);
});

it('takes no answer of another form for an empty queue', () => {
  const job = { id: '1', type: 'TEST', status: 'FAILED' };
  expect(parsePrintJobList([job])).toEqual([job]);
  // A list inside an object, an entry that is null, and a status that is a number.
  for (const answer of [{ items: [job] }, [null], [{ ...job, status: 1 }]]) {
    expect(() => parsePrintJobList(answer)).toThrow('No se pudo leer la cola de impresión.');
  }
});

it('reads the end of a long queue, wherever it has moved, and its useless beginning once', async () => {
  let length = 250;
  const read: unknown[] = [];
  jest.spyOn(apiClient, 'get').mockImplementation((_path, { searchParams } = {}) => {
    const [page, limit] = [Number(searchParams?.page), Number(searchParams?.limit)];
    read.push(page);
    // Oldest first, a millisecond apart: `newestPrintJobs` compares the first and last `createdAt`
    // of page 1 to learn the direction.
    const jobs = Array.from({ length }, (_, index) => ({
      id: index + 1,
      createdAt: new Date(index).toISOString(),
    }));
    const items = jobs.slice((page - 1) * limit, page * limit);
    return {
      json: async () => ({ items, meta: { page, limit, total: length } }),
    } as PendingResponse;
  });
  // The rounds build on each other, as the last page is remembered. 250 jobs: page 1 shows the
  // direction, then 3 and 2 are read. 301 jobs: it starts at 3, which is used again, and adds 4.
  // 120 jobs: page 4 is empty, but its total leads to 2 and 1.
  for (const [now, pages] of [
    [250, [1, 3, 2]],
    [301, [3, 4]],
    // The service has thrown away what is old.
    [120, [4, 2, 1]],
  ] as const) {
    length = now;
    const jobs = await newestPrintJobs({}, { branchId: 'center', count: 100 });
    expect(jobs.map(({ id }) => Number(id))).toEqual(
      Array.from({ length: 100 }, (_, at) => now - 99 + at),
    );
    // `splice(0)` also empties the record for the next round.
    expect(read.splice(0)).toEqual(pages);
  }
});
