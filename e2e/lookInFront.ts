import type { Locator, Page } from '@playwright/test';

const LOOKS = ['getByRole', 'getByText', 'getByLabel', 'getByPlaceholder'] as const;

/**
 * Of what was found, all that people see and can reach. Screens that led to the present one are still there, and
 * on a busy device, a sheet that closes is still there when people press on.
 */
export const inFront = (page: Page, found: Locator) =>
  found.and(page.locator(':not([inert] *)')).filter({ visible: true });

/** From here on, the page finds nothing else. `wholePage` does. */
export function lookInFront(page: Page) {
  for (const name of LOOKS) {
    const look = page[name].bind(page) as (...what: unknown[]) => Locator;
    Object.assign(page, { [name]: (...what: unknown[]) => inFront(page, look(...what)) });
  }
}
