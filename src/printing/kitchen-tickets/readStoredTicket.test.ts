import { readStoredTicket, storedTicket } from './readStoredTicket';
import type { Ticket, TicketState } from './TicketRecord';

const JOB = { id: 'job', printerId: 'kitchen', printerName: 'Cocina', queuedAt: 1 };
const dishes = { items: [{ id: 'dish' }] };

it.each<[string, object, TicketState, Partial<Ticket>]>([
  ['waits for its turn', { step: 'owed' }, { is: 'owed' }, {}],
  [
    'waits for the network, as people know',
    { step: 'owed', isLate: true, problem: 'Sin conexión' },
    { is: 'owed' },
    { isLate: true, delayedBy: 'Sin conexión' },
  ],
  ['waits for a review', { step: 'owed', isHeldBack: true }, { is: 'in review' }, {}],
  [
    'is of an order that somebody accepts',
    { step: 'owed', onlineOrderId: 'web', mayBeOut: true },
    { is: 'accepting', onlineOrderId: 'web' },
    { repeated: 'perhaps' },
  ],
  [
    'is of an order that somebody sends on',
    { step: 'owed', isInDoubt: true, mayBeOut: true },
    { is: 'sending on' },
    { repeated: 'perhaps' },
  ],
  [
    'came out before the service had its sale',
    { step: 'owed', isOut: true, onPaper: ['dish'] },
    { is: 'out early' },
    { onPaper: [{ id: 'dish' }] },
  ],
  ['is being printed', { step: 'printing' }, { is: 'printing' }, {}],
  [
    'nobody takes in the kitchen, as people know',
    { step: 'queued', job: { ...JOB, isToldLeft: true } },
    { is: 'queued', job: { ...JOB, told: 'left' } },
    { isLate: true },
  ],
  [
    'another device has taken',
    { step: 'queued', job: { ...JOB, takenAt: 2, isRefused: true } },
    { is: 'queued', job: { ...JOB, taken: { at: 2, by: 'refused' } } },
    {},
  ],
  [
    'somebody wants here instead',
    { step: 'owed', job: JOB, isWantedHere: true, isAskedFor: true },
    { is: 'back', job: JOB, from: 'whoever was faster' },
    { wanted: 'here' },
  ],
  [
    'stands under "Sin imprimir"',
    { step: 'failed', problem: 'Sin papel', isAskedFor: true, mayBeOut: true },
    { is: 'failed', problem: 'Sin papel', goesOnAs: { is: 'owed' } },
    { wanted: 'anywhere', repeated: 'perhaps' },
  ],
  ['is done, perhaps on paper', { step: 'done' }, { is: 'done' }, { repeated: 'perhaps' }],
  [
    'was sent over a restart',
    { step: 'owed', sentBy: 'an earlier start' },
    { is: 'owed' },
    { repeated: 'perhaps' },
  ],
])(
  'a device that gets a new version still knows a ticket that %s',
  (_what, stored, state, more) => {
    const ticket = { id: 'sale', orderId: 'order', soldAt: '2026-03-02T15:00:00Z', dishes };
    const read = readStoredTicket('sale', JSON.stringify({ ...ticket, ...stored }));
    expect(read).toEqual({ ...ticket, ...more, state });
    // It is stored in its new form from then on.
    expect(read && readStoredTicket('sale', storedTicket(read))).toEqual(read);
  },
);

it('knows of a ticket that a newer version has stored only whether it is done', () => {
  const { tenantId, branchId, state } = {
    tenantId: 'boldo',
    branchId: 'centro',
    state: { is: 'owed' },
  };
  const ticket = {
    id: 'sale',
    tenantId,
    branchId,
    orderId: 'order',
    soldAt: '2026-03-02T15:00:00Z',
  };
  const read = (stored: unknown) => {
    const text = typeof stored === 'string' ? stored : JSON.stringify(stored);
    return readStoredTicket('sale', text);
  };
  const open = { is: 'failed', goesOnAs: { is: 'owed' } };
  for (const stored of [
    { ...ticket, shape: 2, state },
    { ...ticket, state: { is: 'at the pass' } },
    { ...ticket, state: { is: 'queued' } },
    { ...ticket, step: 'at the pass' },
    { ...ticket, phase: 3 },
  ]) {
    expect(read(stored)).toMatchObject({ ...ticket, isOfOther: true, state: open });
  }
  for (const done of [
    { shape: 2, state: { is: 'done', on: 'paper' } },
    { shape: 2, step: 'done' },
  ]) {
    expect(read({ ...ticket, ...done })).toMatchObject({ isOfOther: true, state: { is: 'done' } });
  }
  for (const text of ['{', '{}', 'H4sIAAAA']) {
    expect(read(text)).toMatchObject({ id: 'sale', isOfOther: true, state: open });
  }
  expect([read('null'), readStoredTicket('sale', null)]).toEqual([null, null]);
});
