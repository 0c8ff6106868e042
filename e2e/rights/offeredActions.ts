import type { Page, Request } from '@playwright/test';
import type { Demo } from '#demo/startDemo';
import type { State } from '#demo/state';
import { button } from '../fixtures';
import type { Sheet } from './places';

/** Stands for a name, a sum or a time of the sample restaurant. */
const DATA = '…';

/** What stands around every page and sheet. */
const FRAME = /^(Atrás o menú|Cuenta|Cerrar|Cerrar menú|Cerrar aviso|Avisos|\d+ aviso\(s\)\..*)$/;

/** Reads what people can press and fill in, from place to place on one signed-in page. */
export function readOfferedActions(page: Page, { state }: Demo) {
  const isQuiet = followRequests(page);
  const withoutData = createNameFilter(state);

  /** What the page or sheet in front offers as soon as it changes no more. Null after a redirect. */
  async function here(path?: string) {
    let before: string | undefined;
    for (;;) {
      const { names, at } = await page.evaluate(readNames);
      if (path && at !== path) return null;
      const now = names.join('\n');
      if (now === before && isQuiet()) {
        return [...new Set(names.filter((name) => !FRAME.test(name)).map(withoutData))].sort();
      }
      before = now;
    }
  }

  return {
    here,
    /** Null where they are not let in. */
    async goTo(path: string) {
      await page.evaluate(openPath, path);
      return here(path);
    },
    /** Null where there is nothing to open it with. */
    async open({ opener, isPart }: Sheet) {
      const handle = button(page, opener).first();
      if (!(await handle.isVisible())) return null;
      const around = (isPart && (await here())) || [];
      await handle.click();
      return (await here())?.filter((name) => !around.includes(name)) ?? null;
    },
    async close({ opener, isPart }: Sheet) {
      if (isPart) await button(page, opener).first().click();
      else await page.keyboard.press('Escape');
      await here();
    },
  };
}

function openPath(path: string) {
  history.pushState(null, '', path);
  dispatchEvent(new PopStateEvent('popstate'));
}

function followRequests(page: Page) {
  const underWay = new Set<Request>();
  page.on('request', (request) => underWay.add(request));
  page.on('requestfinished', (request) => underWay.delete(request));
  page.on('requestfailed', (request) => underWay.delete(request));
  return () => underWay.size === 0;
}

/** Runs in the page: what the sheet in front offers or, without one, the page, once it rests. */
async function readNames() {
  const CONTROLS =
    'a[href], button, input, textarea, [role=button], [role=link], [role=switch], [role=checkbox], [role=radio]';
  const frame = () => new Promise((resolve) => requestAnimationFrame(resolve));
  const idle = () => new Promise((resolve) => requestIdleCallback(resolve, { timeout: 200 }));
  const isOffered = (control: HTMLElement) =>
    !control.closest('[inert], [aria-hidden=true], [role=navigation], [role=toolbar]') &&
    !control.matches('[aria-disabled=true], :disabled, [readonly]') &&
    control.checkVisibility({ visibilityProperty: true });
  const read = () => {
    const sheets = document.querySelectorAll('[role=dialog], [role=alertdialog]');
    const front = [...sheets].filter((sheet) => !sheet.closest('[inert]')).at(-1) ?? document;
    return [...front.querySelectorAll<HTMLElement>(CONTROLS)]
      .filter(isOffered)
      .map((control) => {
        // biome-ignore lint/performance/useDomNodeTextContent: it tells a title from what stands under it.
        const [title = ''] = control.innerText.split('\n');
        return (control.ariaLabel || title).trim();
      })
      .filter((name) => name.length > 1);
  };
  let names = read();
  for (;;) {
    await frame();
    await idle();
    const now = read();
    if (now.join() === names.join()) return { names, at: location.pathname };
    names = now;
  }
}

const NAMED = /name|code|label|title|number/i;

/** Leaves "Editar …" of "Editar Barros Luco": which dishes there are is no matter of rights. */
function createNameFilter(state: State) {
  const names = new Set<string>();
  const collect = (value: unknown, key = '') => {
    if (typeof value === 'string' && NAMED.test(key) && value.length > 1) names.add(value);
    if (value instanceof Map) for (const record of value.values()) collect(record);
    else if (value && typeof value === 'object') {
      for (const [inner, part] of Object.entries(value)) collect(part, inner);
    }
  };
  collect(state);
  const known = [...names].sort((a, b) => b.length - a.length).map(escapePattern);
  const data = new RegExp(`((?<!\\p{L})(${known.join('|')})(?!\\p{L})|[$\\d]).*`, 'u');
  return (name: string) => name.replace(data, DATA);
}

const escapePattern = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
