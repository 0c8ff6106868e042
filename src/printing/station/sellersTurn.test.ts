import { steadyNow } from '@/core/dates/deviceClock';
import { sellersTurn } from './sellersTurn';

jest.mock('@/core/dates/deviceClock', () => ({ steadyNow: jest.fn(() => 0) }));

const at = (time: number) => jest.mocked(steadyNow).mockReturnValue(time);

it('waits for whoever has sold what is for several printers, unless three in a row come in vain', () => {
  at(0);
  expect([sellersTurn.isOn('taken'), sellersTurn.nextEndAt()]).toEqual([true, 3000]);
  for (const [index, id] of ['first', 'second', 'third'].entries()) {
    const start = (index + 1) * 10_000;
    at(start);
    expect(sellersTurn.isOn(id)).toBe(true);
    at(start + 2999);
    expect(sellersTurn.isOn(id)).toBe(true);
    at(start + 3000);
    expect([sellersTurn.isOn(id), sellersTurn.isOn(id)]).toEqual([false, false]);
  }
  expect([sellersTurn.isOn('fourth'), sellersTurn.nextEndAt()]).toEqual([false, null]);
});
