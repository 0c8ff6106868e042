import type { Page } from '@playwright/test';

type Shell = { paper: string[] };

/** The desktop shell with a printer beside it, which is heard under this name. */
export const connectPrinter = (page: Page, name = 'MTP-II') =>
  page.addInitScript((printerName) => {
    const paper: string[] = [];
    const invoke = async (command: string, { bytes = [] }: { bytes?: number[] }) => {
      if (command === 'ble_write') paper.push(String.fromCharCode(...bytes));
      return command === 'ble_scan' ? [{ id: 'till', name: printerName }] : true;
    };
    Object.assign(window, { paper, kovaDesktop: { invoke } });
  }, name);

/** What came out of it. */
export const paperOf = (page: Page) =>
  page.evaluate(() => (window as unknown as Shell).paper.join('\n'));
