/*
 * Runs the service against a fake notification library to check the order of its steps: an earlier
 * service ends before the next one starts, and the wake lock follows the start. The fakes share
 * one list of steps and one set of shown notices, both emptied before each test.
 */
import { androidPermissions } from '../androidPermissions';
import { foregroundService } from '.';

/**
 * Must equal the id in the service, which finds its own notice by it.
 */
const ID = 'KovaPrintListener';
const mockShown = new Set<string>();
const mockSteps: string[] = [];

jest.mock('react-native-notify-kit', () => ({
  __esModule: true,
  AndroidForegroundServiceType: {},
  AndroidImportance: {},
  default: {
    createChannel: jest.fn(),
    registerForegroundService: jest.fn(),
    onBackgroundEvent: jest.fn(),
    onForegroundEvent: () => jest.fn(),
    getDisplayedNotifications: async () => [...mockShown].map((id) => ({ id })),
    async displayNotification({ id }: { id: string }) {
      // A start that overtakes the end of the last service gets another name, so that the
      // comparison of steps fails.
      mockSteps.push(mockShown.has(id) ? 'start without a task' : 'start');
      mockShown.add(id);
    },
    // Answers before the system has ended the service.
    async stopForegroundService() {
      mockSteps.push('stop');
      // The notice outlasts the call by 120 ms: looking every 50 ms, the service finds it gone at
      // about the fourth look.
      setTimeout(() => mockShown.clear(), 120);
    },
  },
}));

jest.mock('./wakeLock', () => ({
  wakeLock: {
    hold: () => mockSteps.push('stay awake'),
    release: () => mockSteps.push('sleep'),
  },
}));

const notice = { title: 'Kova', message: '', link: 'kovapos://', color: '#22C55E' };
const start = () => foregroundService?.start(notice, async () => {});

beforeEach(() => {
  jest.clearAllMocks();
  mockShown.clear();
  mockSteps.length = 0;
  jest.replaceProperty(androidPermissions, 'apiLevel', 34);
  jest.spyOn(androidPermissions, 'request').mockResolvedValue(true);
});
// The module itself remembers a running task and whether it has asked, which would otherwise pass
// into the next test.
afterEach(() => foregroundService?.stop());

it('takes the place of the service that older code of the app has left behind', async () => {
  mockShown.add(ID);
  await start();
  expect(mockSteps).toEqual(['stop', 'start', 'stay awake']);
});

it('starts again only after the system has ended the last one, and lets the device sleep between', async () => {
  await start();
  await foregroundService?.stop();
  await start();
  expect(mockSteps).toEqual([
    ...['start', 'stay awake', 'stop', 'sleep'],
    ...['start', 'stay awake'],
  ]);
});

it('asks people once, and starts as soon as they have allowed it elsewhere', async () => {
  const ask = jest.spyOn(androidPermissions, 'request').mockResolvedValue(false);
  // The first start goes through `request`, so this single answer is left for the second.
  const check = jest.spyOn(androidPermissions, 'areGranted').mockResolvedValueOnce(false);
  await expect(start()).rejects.toThrow('Falta un permiso');
  await expect(start()).rejects.toThrow('Falta un permiso');
  check.mockResolvedValueOnce(true);
  await start();
  expect(ask).toHaveBeenCalledTimes(1);
  expect(mockSteps).toEqual(['start', 'stay awake']);
});
