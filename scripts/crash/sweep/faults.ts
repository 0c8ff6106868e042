import type { Fault } from '#demo/engine/switches';
import { SPEED } from '../speed';

export type Happening = 'payment' | 'higher prices' | 'lower prices' | 'next till';

/** What can go wrong with one request. */
export type Trouble = {
  /** Only where the request changes something. */
  isForWrites?: true;
  fault?: Omit<Fault, 'path'>;
  /** So long it meets every request from then on, in the app's time. */
  lastsMs?: number;
  /** It only meets those. */
  isSpared?: true;
  /** The app is killed at this moment. */
  kills?: true;
  /** It arrives after all, with or after the next one, when nobody waits for it any more. */
  isLate?: true;
  /** Some browsers send a request again by themselves when its connection breaks. */
  isRepeated?: true;
  /** What others do just before it arrives. */
  event?: Happening;
};

const stumble = { status: 500, body: { message: 'Internal server error' } };

export const FAULTS = {
  'request lost': { fault: { lose: 'request' } },
  'answer lost': { isForWrites: true, fault: { lose: 'answer' } },
  'late arrival': { isForWrites: true, isLate: true },
  'no answers from here on': { isForWrites: true, fault: { lose: 'answer' }, lastsMs: 30_000 },
  'no network after it': {
    isForWrites: true,
    fault: { lose: 'request' },
    lastsMs: 30_000,
    isSpared: true,
  },
  repeated: { isForWrites: true, fault: { lose: 'answer' }, isRepeated: true },
  refused: { fault: { answer: { status: 400, body: { message: 'No se pudo' } } } },
  '500 before the work': { fault: { answer: stumble } },
  '500 after the work': { isForWrites: true, fault: { lose: 'answer', answer: stumble } },
  '500 from here on': { isForWrites: true, fault: { answer: stumble }, lastsMs: 30_000 },
  'done, and 500 from here on': {
    isForWrites: true,
    fault: { lose: 'answer', answer: stumble },
    lastsMs: 30_000,
  },
  'done after 40 seconds': { isForWrites: true, fault: { delayMs: 40_000 / SPEED } },
  'killed before the work': { kills: true, fault: { lose: 'request' } },
  'killed after the work': { isForWrites: true, kills: true, fault: { lose: 'answer' } },
  'a colleague charges it': { isForWrites: true, event: 'payment' },
  'prices go up': { isForWrites: true, event: 'higher prices' },
  'prices go down': { isForWrites: true, event: 'lower prices' },
  'the next till opens': { isForWrites: true, event: 'next till' },
} satisfies Record<string, Trouble>;
export type FaultName = keyof typeof FAULTS;

/** What the cashier does when it did not work. */
export const NEXT_STEPS = [
  'again',
  'another tender',
  'more tip',
  'another dish',
  'line down',
  'restart',
  'another till',
  'another branch sells, then back',
  'another person, another till',
  'the table is charged',
  'other guests sit there',
  'the next day',
] as const;
export type NextStep = (typeof NEXT_STEPS)[number];
