/*
 * Runs the hook on fake timers with keptClear mocked, so the spans it resolves to stand for what
 * is on the screen at each look. Advancing by a second takes in two of the repeated looks, and the
 * async form lets their promises settle inside act.
 */
import { act, renderHook } from '@testing-library/react-native';
import { useLayers } from '../overlay/layers';
import * as parts from './keptClear';
import { useClearPlace } from './useClearPlace';

const BUTTON = { top: 460, bottom: 510, left: 0, right: 390, height: 50, kind: 'control' } as const;
const ROOM = { top: 60, bottom: 580 };
const HOME = 480;

beforeEach(() => jest.useFakeTimers());
afterEach(() => {
  jest.useRealTimers();
  jest.restoreAllMocks();
});

it('a notice stays where it has made room for a button, until people go to another page', async () => {
  const inFront = jest.spyOn(parts, 'keptClear').mockResolvedValue([BUTTON]);
  const { result } = renderHook(() => useClearPlace(100, 390, HOME, ROOM));
  const placeSoon = async () => {
    await act(() => jest.advanceTimersByTimeAsync(1000));
    return result.current.place;
  };
  // At home the notice would span 480 to 580 and cover the button. Below the button, 510 + 100
  // passes the room's end at 580, so it goes above: 460 - 100, less a gap of 8.
  expect(await placeSoon()).toBe(352);
  // The button was scrolled out of sight.
  inFront.mockResolvedValue([]);
  expect(await placeSoon()).toBe(352);
  // The remembered place belongs to one page, so another page drops it.
  act(() => useLayers.setState({ page: '/pos-cash-movements' }));
  expect(await placeSoon()).toBe('home');
});

test.each([
  ['a change that is counted out', true, 13],
  ['any other notice', false, 81],
])('where only a sum and buttons are, %s goes to its place', async (_notice, hasChange, place) => {
  const ways = { ...BUTTON, top: 105, bottom: 540, height: 435 };
  const sum = { ...BUTTON, top: 27, bottom: 73, height: 46, kind: 'sum' } as const;
  jest.spyOn(parts, 'keptClear').mockResolvedValue([sum, ways]);
  const room = { top: 8, bottom: 560 };
  const { result } = renderHook(() => useClearPlace(60, 336, 8, room, hasChange));
  await act(() => jest.advanceTimersByTimeAsync(1000));
  // 13 is 73 - 60, which ends the notice level with the sum. 81 is 73 and a gap of 8, so it lies
  // over the buttons.
  expect(result.current.place).toBe(place);
});
