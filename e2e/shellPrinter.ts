import type { Page } from '@playwright/test';

type Shell = { paper: string[] };

type ShellCall = { id?: string; bytes?: number[] };

/** The desktop shell with a printer beside it, which is heard under this name. Nobody reaches the dead one. */
export const connectPrinter = (page: Page, name = 'MTP-II', { deadId = '' } = {}) =>
  page.addInitScript(
    ([printerName, dead]) => {
      const paper: string[] = [];
      // A method: compilers add a helper to functions with a name of their own, and the page doesn't have it.
      const kovaDesktop = {
        async invoke(command: string, { id, bytes = [] }: ShellCall) {
          if (id && id === dead) throw new Error('No responde.');
          if (command === 'ble_write') paper.push(String.fromCharCode(...bytes));
          return command === 'ble_scan' ? [{ id: 'till', name: printerName }] : true;
        },
      };
      Object.assign(window, { paper, kovaDesktop });
    },
    [name, deadId] as const,
  );

/** What came out of it. */
export const paperOf = (page: Page) =>
  page.evaluate(() => (window as unknown as Shell).paper.join('\n'));
