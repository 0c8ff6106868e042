/**
 * Plays several browser windows by loading the sign-in module afresh for each of them over one
 * shared map of texts. Changes elsewhere are never reported, so a window learns of them only when
 * the test calls the collected wake-ups. The names begin with "mock" because Jest lets a mock
 * factory refer to outer variables only then.
 */
const mockTexts = new Map<string, string>();
const mockWakeUps: (() => void)[] = [];

// Windows that sleep hear of no change.
jest.mock('@/platform/keyValueStore', () => ({
  keyValueStore: {
    isShared: true,
    onChangeElsewhere() {},
    getItem: async (key: string) => mockTexts.get(key) ?? null,
    setItem: async (key: string, text: string) => void mockTexts.set(key, text),
    removeItem: async (key: string) => void mockTexts.delete(key),
    multiGet: async (keys: string[]) => keys.map((key) => [key, mockTexts.get(key) ?? null]),
  },
}));
jest.mock('@/platform/appState', () => ({
  appState: {
    subscribe: (report: (isActive: boolean) => void) => mockWakeUps.push(() => report(true)),
  },
}));

type Window = typeof import('./sharedSignIn') & { ends: string[] };

function openWindow(): Window {
  // Gives each window its own module state, and so its own session.
  jest.resetModules();
  const window = jest.requireActual<typeof import('./sharedSignIn')>('./sharedSignIn');
  const ends: string[] = [];
  window.onEndElsewhere((end) => ends.push(end));
  return { ...window, ends };
}

it.each<[string, (other: Window, own: Window) => Promise<unknown>, string[]]>([
  ['the same person came in', (other) => other.shareSignIn('Ana@boldo.test'), []],
  ['somebody else did', (other) => other.shareSignIn('leo@boldo.test'), ['replaced']],
  [
    'she signed out, and came back',
    async (other) => {
      // The person is the same again at the end, so only the changed sign-out text reveals that
      // the session was ended.
      await other.shareSignIn('ana@boldo.test');
      await other.shareSignOut();
      await other.shareSignIn('ana@boldo.test');
    },
    ['left'],
  ],
  [
    'she signed out in both',
    async (other, own) => {
      await other.shareSignIn('ana@boldo.test');
      await Promise.all([other.shareSignOut(), own.shareSignOut()]);
    },
    [],
  ],
])('a window that slept while in another one %s', async (_what, happen, ends) => {
  mockTexts.clear();
  const own = openWindow();
  await own.shareSignIn('ana@boldo.test');
  await happen(openWindow(), own);
  // The second round shows that an end is told only once.
  for (let times = 0; times < 2; times++) {
    for (const wakeUp of mockWakeUps) wakeUp();
    // Lets the reads that the wake-up started finish before the ends are compared.
    await new Promise((done) => setTimeout(done, 0));
  }
  expect(own.ends).toEqual(ends);
});
