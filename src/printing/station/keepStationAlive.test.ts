import { appState } from '@/platform/appState';
import type { ForegroundService } from '@/platform/foregroundService/types';
import { isDraining, runDrainOnce } from './drainRunner';
import { drainAwake, keepStationAlive } from './keepStationAlive';

type Task = Parameters<ForegroundService['start']>[1];

const mockService = { start: jest.fn<Promise<void>, [unknown, Task]>(), stop: jest.fn() };
jest.mock('@/platform/foregroundService', () => ({
  get foregroundService() {
    return mockService;
  },
}));
jest.mock('./drainRunner', () => ({
  runDrainOnce: jest.fn(async () => {}),
  isDraining: jest.fn(() => true),
}));

const steps: string[] = [];

beforeEach(() => {
  jest.useFakeTimers();
  jest.clearAllMocks();
  steps.length = 0;
  mockService.start.mockImplementation(async () => void steps.push('start'));
  mockService.stop.mockImplementation(async () => void steps.push('stop'));
});
afterEach(() => jest.useRealTimers());

const drains = () => jest.mocked(runDrainOnce).mock.calls.length;

it("drains inside the service's task, which ends with the station", async () => {
  const stop = keepStationAlive();
  await jest.advanceTimersByTimeAsync(100_000);
  expect(drains()).toBe(0);

  const ended = jest.fn();
  const [, task] = mockService.start.mock.calls[0] ?? [];
  void task?.(() => true).then(ended);
  await jest.advanceTimersByTimeAsync(100_000);
  expect(drains()).toBe(3);
  expect(ended).not.toHaveBeenCalled();

  stop();
  await jest.advanceTimersByTimeAsync(45_000);
  expect(ended).toHaveBeenCalled();
  expect([drains(), ...steps]).toEqual([3, 'start', 'stop']);
});

it('drains by a timer where the service may not start', async () => {
  mockService.start.mockRejectedValue(new Error('Sin permiso'));
  const stop = keepStationAlive();
  await jest.advanceTimersByTimeAsync(100_000);
  expect(drains()).toBe(2);
  stop();
  await jest.advanceTimersByTimeAsync(100_000);
  expect(drains()).toBe(2);
});

it('starts the service as soon as the app is looked at, when it was refused before', async () => {
  const subscribe = jest.spyOn(appState, 'subscribe');
  mockService.start.mockRejectedValueOnce(new Error('Start not allowed from the background'));
  const stop = keepStationAlive();
  await jest.advanceTimersByTimeAsync(50_000);
  expect(drains()).toBe(1);
  const [onChange] = subscribe.mock.calls[0] ?? [];
  for (const isActive of [false, true, true]) onChange?.(isActive);
  await jest.advanceTimersByTimeAsync(50_000);
  expect([drains(), ...steps]).toEqual([1, 'start']);
  stop();
});

it('keeps the new service when it was switched off and on while the first one still asked', async () => {
  let allow = () => {};
  mockService.start.mockImplementationOnce(async () => {
    await new Promise<void>((resolve) => {
      allow = resolve;
    });
    steps.push('first start');
  });
  const stopFirst = keepStationAlive();
  await jest.advanceTimersByTimeAsync(0);
  stopFirst();
  const stop = keepStationAlive();
  allow();
  await jest.advanceTimersByTimeAsync(0);
  expect(steps).toEqual(['first start', 'stop', 'start']);
  stop();
});

describe('woken by a message', () => {
  beforeEach(() => void jest.spyOn(appState, 'isActive').mockReturnValue(false));

  it('runs a service until everything is printed, and only then lets the screen start its own', async () => {
    let finish = () => {};
    jest.mocked(runDrainOnce).mockReturnValueOnce(
      new Promise((resolve) => {
        finish = resolve;
      }),
    );
    const drained = drainAwake();
    const stop = keepStationAlive();
    await jest.advanceTimersByTimeAsync(10_000);
    expect(steps).toEqual(['start']);
    finish();
    await drained;
    await jest.advanceTimersByTimeAsync(0);
    expect(steps).toEqual(['start', 'stop', 'start']);
    await drainAwake();
    expect(steps).toHaveLength(3);
    stop();
  });

  it('prints also where the system allows no service, and starts none for nothing', async () => {
    mockService.start.mockRejectedValueOnce(new Error('Start not allowed from the background'));
    await drainAwake();
    expect([drains(), ...steps]).toEqual([1]);
    jest.mocked(isDraining).mockReturnValueOnce(false);
    await drainAwake();
    expect(mockService.start).toHaveBeenCalledTimes(1);
  });
});
