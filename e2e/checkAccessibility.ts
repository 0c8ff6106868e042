import { closeSync, mkdirSync, openSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { type Page, test } from '@playwright/test';
import type axe from 'axe-core';

const AXE = readFileSync(require.resolve('axe-core/axe.min.js'), 'utf8');

/** Nobody hears what turns in a button: its name and its state say it all. */
const UNHEARD = { exclude: ['[role=button] [role=progressbar]'] };

const RULES: axe.RunOptions = {
  runOnly: ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa'],
  resultTypes: ['violations'],
  rules: {
    // A story may end while something fades.
    'color-contrast': { enabled: false },
    // A row's name leaves out what else the row shows.
    'label-content-name-mismatch': { enabled: false },
    // Chromium lets the keyboard scroll what holds no buttons.
    'scrollable-region-focusable': { enabled: false },
  },
};

/** An empty page, and the one that tests fill a device from. */
const ELSEWHERE = ['blank', '/icon.svg'];

/** Each address is looked at once in a run, by whichever worker is there first; a second try looks again. */
function isFirstAt(path: string) {
  const { project, retry } = test.info();
  const folder = join(project.outputDir, `looked-at-${retry}`);
  // All records of a kind have one page.
  const place = path.replace(/[0-9a-f-]{36}/g, 'id').replaceAll('/', ' ');
  mkdirSync(folder, { recursive: true });
  try {
    closeSync(openSync(join(folder, place), 'wx'));
    return true;
  } catch {
    return false;
  }
}

/** Measurements take the same steps outside of any test, and this would count as the app's own work. */
const isTesting = process.env.TEST_WORKER_INDEX !== undefined;

/** Finds what people can't hear, or reach without a finger, on the page that a story has come to. */
export async function checkAccessibility(page: Page) {
  if (!isTesting) return;
  const { pathname } = new URL(page.url());
  if (ELSEWHERE.includes(pathname) || test.info().errors.length > 0 || !isFirstAt(pathname)) return;
  await page.evaluate(AXE);
  const faults = await page.evaluate(
    async ([context, rules]) => {
      const checker = (globalThis as unknown as { axe: typeof axe }).axe;
      const { violations } = await checker.run(context, rules);
      return violations.flatMap(({ id, help, nodes }) =>
        nodes.map(({ html }) => `${id}: ${help}\n  ${html}`),
      );
    },
    [UNHEARD, RULES] as const,
  );
  if (faults.length > 0) throw new Error(`${pathname}\n${faults.join('\n')}`);
}
