/*
 * Checks who drives the print rounds of a station: the foreground service's task once the service
 * has started, otherwise a plain timer. Both service and drain are mocks, and fake timers stand in
 * for the 15-second rounds. `steps` records the order in which starts and stops went through, and
 * `drains()` counts the rounds.
 */
import { appState } from '@/platform/appState';
import type { ForegroundService } from '@/platform/foregroundService/types';
import { runDrainOnce } from './drainRunner';
import { keepStationAlive } from './keepStationAlive';

type Task = Parameters<ForegroundService['start']>[1];

const mockService = { start: jest.fn<Promise<void>, [unknown, Task]>(), stop: jest.fn() };
// A getter, as jest hoists this call above `mockService`, which is read only once a station
// starts.
jest.mock('@/platform/foregroundService', () => ({
  get foregroundService() {
    return mockService;
  },
}));
jest.mock('./drainRunner', () => ({ runDrainOnce: jest.fn(async () => {}) }));

const steps: string[] = [];

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  steps.length = 0;
  // Clearing mocks forgets calls but keeps implementations, so a refusal set by one test would
  // otherwise reach the next.
  mockService.start.mockImplementation(async () => void steps.push('start'));
  mockService.stop.mockImplementation(async () => void steps.push('stop'));
});
afterEach(() => jest.useRealTimers());

const drains = () => jest.mocked(runDrainOnce).mock.calls.length;

it("drains inside the service's task, which ends with the station", async () => {
  const { end } = keepStationAlive();
  await jest.advanceTimersByTimeAsync(100_000);
  expect(drains()).toBe(0);

  const ended = jest.fn();
  const [, task] = mockService.start.mock.calls[0] ?? [];
  void task?.(() => true).then(ended);
  await jest.advanceTimersByTimeAsync(100_000);
  // One round at once, then one after each pause: 0, 15, 30, 45, 60, 75 and 90 seconds.
  expect(drains()).toBe(7);
  expect(ended).not.toHaveBeenCalled();

  end();
  // The task notices the end only when its pause is over, at 105 seconds.
  await jest.advanceTimersByTimeAsync(15_000);
  expect(ended).toHaveBeenCalled();
  expect([drains(), ...steps]).toEqual([7, 'start', 'stop']);
});

it('drains by a timer where the service may not start', async () => {
  mockService.start.mockRejectedValue(new Error('Sin permiso'));
  const { end } = keepStationAlive();
  await jest.advanceTimersByTimeAsync(100_000);
  // The timer has no round at 0, so the first comes at 15 seconds and the sixth at 90.
  expect(drains()).toBe(6);
  end();
  await jest.advanceTimersByTimeAsync(100_000);
  expect(drains()).toBe(6);
});

it('starts the service as soon as the app is looked at, when it was refused before', async () => {
  const subscribe = jest.spyOn(appState, 'subscribe');
  mockService.start.mockRejectedValueOnce(new Error('Start not allowed from the background'));
  const { end } = keepStationAlive();
  await jest.advanceTimersByTimeAsync(50_000);
  expect(drains()).toBe(3);
  const [onChange] = subscribe.mock.calls[0] ?? [];
  for (const isActive of [false, true, true]) onChange?.(isActive);
  await jest.advanceTimersByTimeAsync(50_000);
  // The second `true` finds the service running. The timer then rests, and this mock never runs
  // the task, so the count stays at 3.
  expect([drains(), ...steps]).toEqual([3, 'start']);
  end();
});

it('keeps the new service when it was switched off and on while the first one still asked', async () => {
  let allow = () => {};
  mockService.start.mockImplementationOnce(async () => {
    await new Promise<void>((resolve) => {
      allow = resolve;
    });
    steps.push('first start');
  });
  const first = keepStationAlive();
  // Lets the first start get under way, so that `allow` is the real resolver and `end` comes too
  // late to prevent it.
  await jest.advanceTimersByTimeAsync(0);
  first.end();
  const { end } = keepStationAlive();
  allow();
  await jest.advanceTimersByTimeAsync(0);
  expect(steps).toEqual(['first start', 'stop', 'start']);
  end();
});
