import { isPrintableJob } from './jobTypes';
import type { PrintJobType } from './PrintJob';
import { parsePrintJobList } from './printJobQueries';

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
  for (const answer of [{ items: [job] }, [null], [{ ...job, status: 1 }]]) {
    expect(() => parsePrintJobList(answer)).toThrow('No se pudo leer la cola de impresión.');
  }
});
