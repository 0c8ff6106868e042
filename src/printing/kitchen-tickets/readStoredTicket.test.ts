/*
 * Stores tickets as text and reads them back, checking which ones are taken as they stand, which
 * are marked as doubtful and which shrink to a few fields that people must see to.
 */
import { readStoredTicket } from './readStoredTicket';

it('a ticket that was sent over a restart may be on paper', () => {
  const ticket = { id: 'sale', soldAt: '2026-03-02T15:00:00Z', state: { is: 'owed' } };
  const text = JSON.stringify({ ...ticket, sentBy: 'an earlier start' });
  // `sentBy` comes back as undefined, which `toEqual` counts as absent.
  expect(readStoredTicket('sale', text)).toEqual({ ...ticket, repeated: 'perhaps' });
});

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
  // Shape 2 exceeds the known 1, the second state is unknown, "queued" lacks its job, and the last
  // has no state at all.
  for (const stored of [
    { ...ticket, shape: 2, state },
    { ...ticket, state: { is: 'at the pass' } },
    { ...ticket, state: { is: 'queued' } },
    { ...ticket, phase: 3 },
  ]) {
    expect(read(stored)).toMatchObject({ ...ticket, isOfOther: true, state: open });
  }
  const done = { shape: 2, state: { is: 'done', on: 'paper' } };
  expect(read({ ...ticket, ...done })).toMatchObject({ isOfOther: true, state: { is: 'done' } });
  // Text that doesn't parse is read as an empty object, so the id can only come from the argument.
  for (const text of ['{', '{}', 'H4sIAAAA']) {
    expect(read(text)).toMatchObject({ id: 'sale', isOfOther: true, state: open });
  }
  expect([read('null'), readStoredTicket('sale', null)]).toEqual([null, null]);
});
