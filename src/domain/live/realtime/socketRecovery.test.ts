/*
 * Checks when a lost socket is tried again: by growing waits after failures, and at once when the
 * app or the network returns. Fake timers drive the manager, so minutes of waiting pass instantly.
 * The foreground part swaps the two platform subscriptions for stubs that hand their listeners to
 * the test, which then plays the device itself.
 */
import { appState } from '@/platform/appState';
import { network } from '@/platform/network';
import type { NetworkState } from '@/platform/network/types';
import { createSocketRecoveryManager, startForegroundSocketRecovery } from './socketRecovery';

describe('the recovery manager', () => {
  beforeEach(() => jest.useFakeTimers());
  afterEach(() => jest.useRealTimers());

  // The runs start at 0, 2, 6, 14, 30 and 60 seconds. The fifth wait would be 32 seconds but is
  // capped at 30. The throw counts like "transient", so it doubles the wait as well.
  it('waits longer after every passing failure, and begins anew after a success', async () => {
    const results = ['transient', 'throws', 'transient', 'transient', 'transient', 'refreshed'];
    const runs: number[] = [];
    const manager = createSocketRecoveryManager(async () => {
      runs.push(Date.now());
      const result = results.shift() ?? 'transient';
      if (result === 'throws') throw new Error('No network');
      return result as 'transient' | 'refreshed';
    });
    manager.trigger();
    await jest.advanceTimersByTimeAsync(120_000);
    // The success at 60 seconds set no timer, so only this trigger at 120 seconds starts a run.
    // That is the 60,000 among the waits, and the 2000 after it shows that the count began anew.
    manager.trigger();
    await jest.advanceTimersByTimeAsync(2000);
    manager.dispose();
    await jest.advanceTimersByTimeAsync(60_000);
    const waits = runs.slice(1).map((at, index) => at - (runs[index] ?? 0));
    expect(waits).toEqual([2000, 4000, 8000, 16_000, 30_000, 60_000, 2000]);
  });

  it('runs once for refusals that come together, and ends a wait for a new one', async () => {
    const endings: ((result: 'transient') => void)[] = [];
    const recover = jest.fn(() => new Promise<'transient'>((resolve) => endings.push(resolve)));
    const manager = createSocketRecoveryManager(recover);
    for (let refusal = 0; refusal < 3; refusal += 1) manager.trigger();
    expect(recover).toHaveBeenCalledTimes(1);
    // Ends the first run as a passing failure, which plans a retry in 2 seconds. The trigger 100
    // ms later must not wait for it.
    endings.pop()?.('transient');
    await jest.advanceTimersByTimeAsync(100);
    manager.trigger();
    expect(recover).toHaveBeenCalledTimes(2);
    manager.dispose();
    // This run ends after the disposal, so its failure must not plan another one.
    endings.pop()?.('transient');
    await jest.advanceTimersByTimeAsync(60_000);
    expect(recover).toHaveBeenCalledTimes(2);
  });
});

it('takes a return to the app or the network as a chance to connect', () => {
  let reportApp: (isActive: boolean) => void = () => undefined;
  let reportNetwork: (state: NetworkState) => void = () => undefined;
  const stopped: string[] = [];
  jest.spyOn(appState, 'subscribe').mockImplementation((listener) => {
    reportApp = listener;
    return () => void stopped.push('app');
  });
  jest.spyOn(network, 'subscribe').mockImplementation((listener) => {
    reportNetwork = listener;
    return () => void stopped.push('network');
  });
  let isConnected = false;
  const recover = jest.fn();
  const stop = startForegroundSocketRecovery({
    isSocketConnected: () => isConnected,
    onRecoverNeeded: recover,
  });
  const chances = (report: () => void) => {
    recover.mockClear();
    report();
    return recover.mock.calls.length;
  };
  expect(chances(() => reportApp(false))).toBe(0);
  expect(chances(() => reportApp(true))).toBe(1);
  // Reachability may be unknown and still count, since only a plain false rules it out. An unknown
  // connection does not count.
  const networks: [NetworkState['isConnected'], NetworkState['isInternetReachable'], number][] = [
    [true, null, 1],
    [true, true, 1],
    [true, false, 0],
    [null, null, 0],
    [false, false, 0],
  ];
  for (const [connected, isInternetReachable, expected] of networks) {
    const report = () => reportNetwork({ isConnected: connected, isInternetReachable });
    expect(chances(report)).toBe(expected);
  }
  isConnected = true;
  expect(chances(() => reportApp(true))).toBe(0);
  stop();
  expect(stopped).toEqual(['app', 'network']);
});
