import { join } from 'node:path';
import { setTimeout as pause } from 'node:timers/promises';
import { test as base, expect, type Locator, type Page, type Route } from '@playwright/test';
import type { Habits } from '#demo/engine/habits';
import { BRANCHES } from '#demo/seed/businesses';
import { SAMPLE_PASSWORD } from '#demo/seed/people';
import { type Demo, startDemo } from '#demo/startDemo';
import type { GrantMap } from '@/core/permissions/permissionKeys';
import { DATABASE, STORES } from '@/platform/keyValueStore/transact';
import { leave, openBrowserProfile } from './browserProfile';
import { checkAccessibility } from './checkAccessibility';
import { inFront } from './lookInFront';

const webRoot = join(__dirname, '..', '.build', 'web');

type Profile = Awaited<ReturnType<typeof openBrowserProfile>>;

export type Fixtures = {
  /** Whether sheets, menus and notices move, as they do for most people. Without, a story takes less time. */
  hasMotion: boolean;
  /**
   * Other devices print what is queued for the branch's printers. Without them, people hear after 20 seconds that
   * nobody does, and a long story finds those notices over its buttons.
   */
  printsElsewhere: boolean;
  demo: Demo;
  /** Another device, as empty as the first. */
  openDevice: () => Promise<Page>;
};

export type WorkerFixtures = {
  /** What the service does where services differ. A story about one rule sets it itself. */
  habits: Habits;
  service: Demo;
  openProfile: (index: number) => Promise<Profile>;
};

export const test = base.extend<Fixtures, WorkerFixtures>({
  habits: ['usual', { option: true, scope: 'worker' }],
  service: [
    async ({ habits }, use) => {
      const service = await startDemo({ webRoot, habits });
      await use(service);
      await service.close();
    },
    { scope: 'worker' },
  ],
  /** The service that the pages talk to, with its restaurant as at opening time. */
  printsElsewhere: [false, { option: true }],
  demo: [
    async ({ service, printsElsewhere }, use) => {
      service.reset();
      const printers = setInterval(() => printsElsewhere && printQueued(service), 100);
      await use(service);
      clearInterval(printers);
    },
    { auto: true },
  ],
  baseURL: ({ service }, use) => use(service.url),
  openProfile: [
    async ({ service }, use, { project }) => {
      const profiles: Promise<Profile>[] = [];
      await use((index) => {
        profiles[index] ??= openBrowserProfile(
          { ...project.use, baseURL: service.url },
          service.url,
        );
        return profiles[index];
      });
      for (const profile of profiles) await (await profile).close();
    },
    { scope: 'worker' },
  ],
  hasMotion: [false, { option: true }],
  openDevice: async ({ openProfile, hasMotion }, use) => {
    const pages: Page[] = [];
    await use(async () => {
      const profile = await openProfile(pages.length);
      const page = await profile.newDevice(hasMotion);
      pages.push(page);
      return page;
    });
    // Nobody goes on working there during the next test.
    for (const page of pages) if (!page.isClosed()) await leave(page);
  },
  page: async ({ openDevice }, use) => use(await openDevice()),
  context: ({ page }, use) => use(page.context()),
});

export { expect };

export function printQueued({ state }: Demo) {
  for (const job of state.printJobs.values()) if (job.status === 'PENDING') job.status = 'PRINTED';
}

type StoredSession = {
  /** Signed in to the account behind the business, too. */
  account?: boolean;
  /** Where they worked, by default in the centre. */
  branchId?: string;
  /** In place of the grants that the service gave. */
  permissions?: GrantMap;
};

/** Leaves the device as somebody did who closed the app while signed in to a business. */
export async function storeSession(
  page: Page,
  demo: Demo,
  email: string,
  { account = false, branchId = BRANCHES.center, permissions }: StoredSession = {},
) {
  const session = await signIn(demo, email, 'auth/login');
  const { accessToken, refreshToken, effectivePermissions, ...owner } = session;
  const state = {
    ...owner,
    permissions: permissions ?? effectivePermissions,
    activeBranchId: branchId,
  };
  const accountTokens = account && (await signIn(demo, email, 'account/login'));
  await storeTexts(page, {
    'kova.accessToken': accessToken,
    'kova.refreshToken': refreshToken,
    'kova-current-user': JSON.stringify({ state, version: 0 }),
    ...(accountTokens && {
      'kova.account.accessToken': accountTokens.accessToken,
      'kova.account.refreshToken': accountTokens.refreshToken,
    }),
  });
}

async function signIn(demo: Demo, email: string, path: string) {
  const body = JSON.stringify({ email, password: SAMPLE_PASSWORD });
  const answer = await fetch(`${demo.apiUrl}/${path}`, { method: 'POST', body });
  return answer.json();
}

/** Writes what the device holds before the app starts. */
export async function storeTexts(page: Page, texts: Record<string, string>) {
  await page.goto('/icon.svg');
  await textsOnDevice(page, texts);
}

/** Answers all that a page of the app keeps on its device, once these are among them. */
export const textsOnDevice = (
  page: Page,
  texts: Record<string, string> = {},
): Promise<Record<string, string>> =>
  page.evaluate(
    async ({ added, database, stores }) => {
      const opening = indexedDB.open(database, 1);
      opening.onupgradeneeded = () => {
        for (const store of stores) opening.result.createObjectStore(store);
      };
      await new Promise((resolve) => opening.addEventListener('success', resolve));
      const [place = ''] = stores;
      const writing = opening.result.transaction(place, 'readwrite');
      const kept = writing.objectStore(place);
      for (const [key, text] of added) kept.put(text, key);
      const keys = kept.getAllKeys();
      const all = kept.getAll();
      await new Promise((resolve) => writing.addEventListener('complete', resolve));
      opening.result.close();
      const entries = keys.result.map((key, index) => [key, all.result[index]]);
      return { ...localStorage, ...Object.fromEntries(entries) };
    },
    { added: Object.entries(texts), database: DATABASE, stores: STORES },
  );

/** The menu comes in several pages, and is kept once they are all there. */
export const untilMenuIsKept = (page: Page) =>
  expect.poll(async () => Object.keys(await textsOnDevice(page))).toContain('kova:rq-on-sale');

/** From here on, time passes on the page with `page.clock.runFor` only. */
export async function stopClock(page: Page) {
  const stop = async () => page.clock.pauseAt(await page.evaluate(() => Date.now() + 500));
  // A busy machine may have taken longer than that between the two; the clock stands still by then.
  await stop().catch(stop);
}

/** The app has read it: from here on, it does without the service. */
export const untilAnswered = (demo: Demo, call: string) =>
  expect
    .poll(() => demo.switches.received.some(({ path, status }) => path === call && status === 200))
    .toBe(true);

/** Puts the app in the background and back in front. */
export const switchAwayAndBack = (page: Page) =>
  page.evaluate(() => {
    for (const visibilityState of ['hidden', 'visible']) {
      Object.defineProperty(document, 'visibilityState', {
        value: visibilityState,
        configurable: true,
      });
      document.dispatchEvent(new Event('visibilitychange'));
    }
  });

export const isPhone = (page: Page) => (page.viewportSize()?.width ?? 0) < 768;

/** On a phone the menu lies over the first screen. */
export async function closeMenu(page: Page) {
  if (isPhone(page)) await button(page, 'Cerrar menú').click();
}

export async function openScreen(page: Page, path: string) {
  await page.goto(path);
  await closeMenu(page);
}

/** Signed in as somebody, by default the owner. */
export async function openAs(page: Page, demo: Demo, path: string, email = 'duena@boldo.test') {
  await storeSession(page, demo, email);
  await openScreen(page, path);
}

/** For what lies behind a sheet or a phone's screen: `page` itself finds what is in front. */
export const wholePage = (page: Page) => page.locator('body');

export const button = (page: Page, name: string | RegExp) =>
  inFront(page, wholePage(page).getByRole('button', { name, exact: true }));

/** Once for each address, what people see before they press on is checked for those who only hear it. */
export async function press(page: Page, name: string) {
  const target = button(page, name);
  await target.waitFor();
  await checkAccessibility(page);
  await target.click();
}

/** Keys answer nothing that has only just come up. The time counts from when a busy device has drawn it. */
export const readFirst = (page: Page) =>
  page.evaluate(async () => {
    await new Promise(requestAnimationFrame);
    await new Promise(requestAnimationFrame);
    await new Promise((resolve) => setTimeout(resolve, 600));
  });

/** Presses in a step that has just come up: any sooner, a tap would still mean the step before. */
export async function goOn(page: Page, name: string | RegExp) {
  await readFirst(page);
  await button(page, name).click();
}

export const field = (page: Page, label: string) =>
  inFront(page, wholePage(page).getByLabel(label, { exact: true }));

export async function fillIn(page: Page, values: Record<string, string>) {
  for (const [label, text] of Object.entries(values)) await field(page, label).fill(text);
}

/** On a phone, also while the menu lies over the first screen. */
export const inDock = (page: Page, name: string) =>
  wholePage(page).getByRole('toolbar', { name: 'Dock' }).getByRole('button', { name, exact: true });

/** Waits until it stands still and lies open. */
export async function centerOf(target: Locator) {
  await target.click({ trial: true });
  const look = async () => {
    const box = await target.boundingBox();
    if (!box) throw new Error('It is not on the screen.');
    return [box.x + box.width / 2, box.y + box.height / 2] as const;
  };
  // On a busy machine, what still moves has the same place in two frames.
  for (let before = await look(); ; ) {
    await pause(100);
    const [x, y] = await look();
    if (Math.hypot(x - before[0], y - before[1]) < 1) return [x, y] as const;
    before = [x, y];
  }
}

/** Not one tap after the other: a busy browser answers later than people tap again. */
export async function tapTwice(
  page: Page,
  target: Locator,
  tap = (x: number, y: number) => page.mouse.click(x, y),
) {
  const [x, y] = await centerOf(target);
  await Promise.all([tap(x, y), tap(x + 4, y - 3)]);
}

/** The sheet in front. One that is still sliding out of sight doesn't count. */
export const openSheet = (page: Page) => page.locator('[role=dialog]:not([inert] *)');

/** Closes the sheet in front, also while it rises. One whose place isn't known yet stays. */
export async function tapBeside(page: Page) {
  await centerOf(openSheet(page).getByRole('button', { name: 'Cerrar', exact: true }));
  await page.mouse.click(10, 4);
}

/** Takes the next write that is sent there. A list that is still being read may have the same address. */
export async function onNextWrite(page: Page, path: string, answer: (route: Route) => unknown) {
  const take = async (route: Route) => {
    if (route.request().method() !== 'GET') return answer(route);
    await onNextWrite(page, path, answer);
    await route.fallback();
  };
  await page.route(path, take, { times: 1 });
}

/** The work is done, but the device never hears of it. */
export const loseAnswer = (page: Page, path: string) =>
  onNextWrite(page, path, async (route) => {
    await route.fetch();
    await route.abort('connectionreset');
  });

/** The line breaks, and the system sends the request again by itself. */
export const repeatBySystem = (page: Page, path: string) =>
  onNextWrite(page, path, async (route) => {
    await route.fetch();
    await route.continue();
  });

function gate() {
  let open = () => {};
  const opened = new Promise<void>((resolve) => {
    open = resolve;
  });
  return { open, opened };
}

/** Answers wait until what this resolves with is called. */
export async function holdBack(page: Page, path: string) {
  const { open, opened } = gate();
  await page.route(path, (route) => opened.then(() => route.continue()));
  return open;
}

/** The same for the next write that is sent there: reads pass, also the look at a record before it is changed. */
export async function holdNextWrite(page: Page, path: string) {
  const { open, opened } = gate();
  await onNextWrite(page, path, (route) => opened.then(() => route.continue()));
  return open;
}

/** Takes the place of the print dialog. Answers how to read what was printed last. */
export async function printedBy(page: Page) {
  let text = '';
  await page.exposeBinding('print', async ({ frame }) => {
    text = await frame.locator('body').innerText();
  });
  return () => text;
}
