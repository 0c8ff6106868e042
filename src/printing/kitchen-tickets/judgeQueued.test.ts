/*
 * Checks judgeQueued as a pure decision: each row fixes a queued ticket, what the queue says of
 * its job and whether the printer is busy, and names the verdict that must follow. Time stands
 * still at NOW, so the ages in the rows alone decide which limits have passed. The last test feeds
 * verdicts to afterVerdict and checks whether the ticket comes back to this device or stays
 * queued, and what is noted on it.
 */
import type { PrintJobStatus } from '../print-jobs/PrintJob';
import { LOOK_FIRST } from '../transport/mayBeOnPaper';
import { afterVerdict, judgeQueued } from './judgeQueued';
import type { QueuedJob } from './TicketRecord';

const NOW = Date.parse('2026-03-02T15:00:00Z');
const secondsAgo = (seconds: number) => NOW - seconds * 1000;

const queuedFor = (seconds: number, more: Partial<QueuedJob> = {}): QueuedJob => ({
  id: 'job',
  printerId: 'kitchen',
  printerName: 'Cocina',
  queuedAt: secondsAgo(seconds),
  ...more,
});

// The rows bracket the limits: an untaken job still waits at 10 seconds and is left at 25, unless
// the printer is busy. An unreadable queue is borne at 25 seconds and reported at 60. A told
// ticket is given up at 7201 seconds.
it.each<[string, QueuedJob, PrintJobStatus | 'missing' | 'unread', boolean, string]>([
  ['waits for its printer', queuedFor(10), 'PENDING', false, 'waiting'],
  ['waits behind others', queuedFor(50), 'PENDING', true, 'waiting'],
  ['is taken by nobody', queuedFor(25), 'PENDING', false, 'left'],
  [
    'is taken by nobody, as people know',
    queuedFor(50, { told: 'left' }),
    'PENDING',
    false,
    'waiting',
  ],
  [
    'is taken by nobody for hours, as people know',
    queuedFor(7201, { told: 'left' }),
    'PENDING',
    false,
    'discarded',
  ],
  ['is taken', queuedFor(25), 'SENT', false, 'taken'],
  [
    'was taken a minute ago',
    queuedFor(90, { taken: { at: secondsAgo(60), by: 'seen' } }),
    'SENT',
    false,
    'uncertain',
  ],
  [
    'was refused to this device, and nobody reports it',
    queuedFor(90, { taken: { at: secondsAgo(60), by: 'refused' } }),
    'SENT',
    false,
    'ours',
  ],
  ['broke off there', queuedFor(5), 'FAILED', false, 'uncertain'],
  [
    'is printed there again by people',
    queuedFor(90, { told: 'uncertain' }),
    'PENDING',
    false,
    'waiting',
  ],
  ['came out at their second try', queuedFor(90, { told: 'uncertain' }), 'PRINTED', false, 'done'],
  ['is too old for the list', queuedFor(90), 'missing', false, 'discarded'],
  [
    'has not been queued by the service yet',
    queuedFor(10, { id: null }),
    'missing',
    false,
    'waiting',
  ],
  ['can’t be read for a moment', queuedFor(25), 'unread', false, 'waiting'],
  ['can’t be read for a minute', queuedFor(60), 'unread', false, 'unseen'],
  [
    'can’t be read for longer, as people know',
    queuedFor(90, { told: 'unseen' }),
    'unread',
    false,
    'waiting',
  ],
])('a ticket that %s', (_what, queued, status, isMoving, verdict) => {
  // The two gaps differ: undefined means that the queue didn't answer, null that it answered
  // without this job. Swapping them would turn a short outage into a discarded ticket.
  const job =
    status === 'unread' ? undefined : status === 'missing' ? null : { status, errorMessage: null };
  expect(judgeQueued(queued, { job, isMoving, now: NOW })).toBe(verdict);
});

// Only a message that rules out any print on a first try gives `blank`. With `told: 'left'` the
// same "Apagada" ends as `uncertain`, because that is checked before the message.
it.each<[string, string, Partial<QueuedJob>, string]>([
  ['goes back into the queue', 'Apagada', {}, 'blank'],
  ['is left to people where it may have come out', `Se cortó. ${LOOK_FIRST}`, {}, 'uncertain'],
  ['is left to people the second time', 'Apagada', { told: 'left' }, 'uncertain'],
])('what the kitchen could not print %s', (_what, errorMessage, more, verdict) => {
  const job = { status: 'FAILED', errorMessage } as const;
  expect(judgeQueued(queuedFor(5, more), { job, isMoving: false, now: NOW })).toBe(verdict);
});

it('goes on here with what nobody takes, and with what only this device can have', () => {
  const job = queuedFor(90);
  expect(afterVerdict(job, 'left')).toEqual({ is: 'back', job, from: 'nobody' });
  expect(afterVerdict(job, 'ours')).toEqual({ is: 'back', job, from: 'whoever was faster' });
  expect(afterVerdict(job, 'waiting')).toEqual({ is: 'queued', job });
  // From the first look on, or people would never hear that nobody reports it.
  const taken = { at: expect.any(Number), by: 'seen' };
  expect(afterVerdict(job, 'taken')).toEqual({ is: 'queued', job: { ...job, taken } });
  // An earlier `taken` must survive a second look. A fresh time would start the wait for a report
  // anew each time, and losing `refused` would turn a later `ours` into `uncertain`.
  const earlier = queuedFor(90, { taken: { at: secondsAgo(60), by: 'refused' } });
  expect(afterVerdict(earlier, 'taken')).toEqual({ is: 'queued', job: earlier });
});
