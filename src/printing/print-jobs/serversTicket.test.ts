import { sampleItem, sampleOption, sampleOrder } from '#tests/paper/sampleOrder';
import { formatKitchenTicket } from '../documents/formatKitchenTicket';
import type { PrintJob } from './PrintJob';
import { findServersTicket, noteServersTicket } from './serversTicket';

const order = (...names: string[]) =>
  sampleOrder({ id: 'order', items: names.map((name) => sampleItem(name)) });
const two = (name: string) =>
  sampleOrder({ id: 'order', items: [sampleItem(name, { quantity: 2 })] });
const withOption = (ticketPriority?: number) => {
  const options = [sampleOption('Papas fritas', { ticketPriority })];
  return sampleOrder({ id: 'order', items: [sampleItem('Churrasco', { options })] });
};

it.each([
  ['its own', order('Cazuela', 'Pisco sour'), order('Pisco sour', 'Cazuela'), 'RONDA', true],
  ['one whose option has a line of its own', withOption(2), withOption(), 'RONDA', true],
  ['a colleague’s, with more in it', order('Cazuela', 'Flan'), order('Cazuela'), 'RONDA', false],
  ['a colleague’s, with more of the same', two('Cazuela'), order('Cazuela'), 'RONDA', false],
  ['the first ticket of the order', order('Cazuela'), order('Cazuela'), null, false],
])(
  'a round takes %s for what the service has queued',
  (_which, queued, round, roundLabel, isIt) => {
    const payloadJson = formatKitchenTicket(queued, { roundLabel });
    const job = { orderId: 'order', type: 'COMANDA_COCINA', status: 'PENDING', payloadJson };
    const jobs = [{ ...job, id: `${_which}`, createdAt: '2025-01-15T16:05:00Z' }] as PrintJob[];
    // Another table has ordered the same.
    expect(findServersTicket(jobs, { orderId: 'another', round: round.items })).toBeNull();
    expect(findServersTicket(jobs, { orderId: 'order', round: round.items }) !== null).toBe(isIt);
    // The next one may list the same.
    for (const { id } of jobs) noteServersTicket(id);
    expect(findServersTicket(jobs, { orderId: 'order', round: round.items })).toBeNull();
  },
);

it.each([
  ['an earlier try had arrived', 5, null, true],
  ['guests have ordered the same again', 10, null, false],
  ['the service has heard of it since', 10, 'Vendido sin conexión: 13:05, ya salió en papel', true],
])(
  'a round that came out before the service had answered is there twice where %s',
  (_why, minute, notes, isIt) => {
    const queued = sampleOrder({ id: 'order', items: [sampleItem('Cazuela', { notes })] });
    const payloadJson = formatKitchenTicket(queued, { roundLabel: 'RONDA' });
    const createdAt = new Date(Date.UTC(2025, 0, 15, 16, minute)).toISOString();
    const job = { orderId: 'order', type: 'COMANDA_COCINA', payloadJson, createdAt } as PrintJob;
    const round = { orderId: 'order', round: order('Cazuela').items };
    const arrivedBy = Date.parse('2025-01-15T16:07:00Z');
    expect(findServersTicket([job], { ...round, arrivedBy }) !== null).toBe(isIt);
  },
);
