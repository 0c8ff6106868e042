import { steadyNow } from '@/core/dates/deviceClock';
import { sellersTurn } from './sellersTurn';

jest.mock('@/core/dates/deviceClock', () => ({ steadyNow: jest.fn(() => 0) }));

const at = (time: number) => jest.mocked(steadyNow).mockReturnValue(time);
const isOn = (jobId: string, kind: string | null = 'POS BARRA COCINA', answerMs = 200) =>
  sellersTurn.isOn(jobId, kind, answerMs);

function leaveInVain(start: number, id: string) {
  at(start);
  expect(isOn(id)).toBe(true);
  at(start + 2999);
  expect(isOn(id)).toBe(true);
  at(start + 3000);
  expect([isOn(id), isOn(id)]).toEqual([false, false]);
}

it('waits for whoever has sold what is for several printers, unless three in a row come in vain', () => {
  at(0);
  expect([isOn('taken'), sellersTurn.nextEndAt()]).toEqual([true, 3000]);
  leaveInVain(10_000, 'first');
  leaveInVain(20_000, 'second');
  leaveInVain(30_000, 'third');
  expect([isOn('fourth'), sellersTurn.nextEndAt()]).toEqual([false, null]);
  // An oven with a screen alone says nothing about the bar's printer.
  expect(isOn('pizza', 'POS COCINA HORNO')).toBe(true);

  // The line was bad for some minutes: the bar's cook and this one would make the same for the rest of the day.
  at(340_000);
  expect(isOn('after the outage')).toBe(true);
  at(350_000);
  expect([isOn('next'), isOn('the one after')]).toEqual([true, true]);
});

it('waits longer where everybody waits for the service', () => {
  at(400_000);
  expect([isOn('slow', 'ONLINE BARRA COCINA', 900), sellersTurn.nextEndAt()]).toEqual([
    true,
    406_000,
  ]);
});

it('waits for each of those that say nothing about the next, and for none twice', () => {
  for (const index of [0, 1, 2, 3, 4]) {
    at(500_000 + index * 4000);
    expect(isOn(`round ${index}`, null)).toBe(true);
  }
  // Others came first, and it was taken for one that somebody has.
  expect([0, 1, 2, 3].map((index) => isOn(`round ${index}`, null))).toEqual(Array(4).fill(false));
});
