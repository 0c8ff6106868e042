/*
 * Runs the monitor against a mocked NetInfo, whose listener the tests call themselves, and a
 * service check that answers as they wish. The second test relies on the subscription and the
 * module state that the first one leaves.
 */
import { network } from '.';
import { setServiceCheck } from './serviceCheck';
import type { NetworkState } from './types';

let mockHearSystem: (state: NetworkState) => void;
jest.mock('@react-native-community/netinfo', () => ({
  addEventListener: (listener: typeof mockHearSystem) => {
    mockHearSystem = listener;
  },
}));

const blocked = { isConnected: true, isInternetReachable: false };
const reachable = { isConnected: true, isInternetReachable: true };

it('asks the service itself where the system finds no internet', async () => {
  jest.useFakeTimers();
  const askService = jest.fn<Promise<boolean>, []>().mockResolvedValue(true);
  setServiceCheck(askService);
  const heard: NetworkState[] = [];
  network.subscribe((state) => heard.push(state));

  mockHearSystem(blocked);
  // Comes while the service is already being asked, and starts no second round.
  mockHearSystem(blocked);
  await jest.advanceTimersByTimeAsync(0);
  // Nothing was known to be reachable before, so `false` goes out first, then the answer of the
  // service.
  expect(heard).toEqual([blocked, reachable]);
  expect(askService).toHaveBeenCalledTimes(1);

  askService.mockResolvedValue(false);
  await jest.advanceTimersByTimeAsync(10_000);
  expect(network.getState()).toEqual(blocked);

  // What is on its way says nothing about the next network.
  askService.mockReturnValue(new Promise((resolve) => setTimeout(resolve, 5000, true)));
  await jest.advanceTimersByTimeAsync(10_000);
  const offline = { isConnected: false, isInternetReachable: false };
  mockHearSystem(offline);
  await jest.advanceTimersByTimeAsync(60_000);
  expect(network.getState()).toEqual(offline);
  // Asked at 0, 10 and 20 seconds: the last answer comes after the stop, and no further round
  // follows.
  expect(askService).toHaveBeenCalledTimes(3);
});

it('does not report a break when only the system begins to doubt', () => {
  mockHearSystem(reachable);
  mockHearSystem(blocked);
  expect(network.getState()).toEqual(reachable);
});
