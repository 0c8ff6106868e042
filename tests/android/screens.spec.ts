/*
 * Opens the app's screens by link on a device and expects no failures from any of them. The list
 * comes from the route files themselves, so a new screen is tested without being added here.
 * Routes with an id get a seeded record, or 'unknown' where RECORDS has none.
 */
import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import { productId } from '#demo/seed/catalog';
import { itemId, supplierId } from '#demo/seed/inventory';
import { memberId } from '#demo/seed/people';
import { reservationId } from '#demo/seed/reservations';
import { roleId } from '#demo/seed/roles';
import { expect, signIn, test } from './fixtures';

const routes = join(__dirname, '..', '..', 'src', 'app', '(app)');

/** Whose record a screen shows; elsewhere it shows that there is none. */
const RECORDS: Record<string, string> = {
  catalog: productId('Barros Luco'),
  inventory: itemId('Machas'),
  'inventory/suppliers': supplierId('Carnes del Maule'),
  reservations: reservationId('Familia Quilodrán'),
  team: memberId('caja@boldo.test'),
  'team/roles': roleId('Caja'),
};

/**
 * 'catalog/[id].tsx' becomes 'catalog/' and the id of Barros Luco, 'inventory/index.tsx' becomes
 * 'inventory', and the top 'index.tsx' becomes empty and is dropped.
 */
const paths = readdirSync(routes, { recursive: true, encoding: 'utf8' })
  .filter((file) => file.endsWith('.tsx') && !file.endsWith('_layout.tsx'))
  .map((file) => file.replace(/(\/?index)?\.tsx$/, ''))
  .filter((path) => path !== '')
  .map((path) => path.replace(/(.+)\/\[id\]/, (_, app) => `${app}/${RECORDS[app] ?? 'unknown'}`));

/**
 * An app's index has no slash left, so 'inventory' counts among the single screens.
 */
const appOf = (path: string) => (path.includes('/') ? path.split('/')[0] : 'single screens');

for (const app of new Set(paths.map(appOf))) {
  test(`every screen draws: ${app}`, async ({ device }) => {
    await signIn(device, 'duena@boldo.test');
    for (const path of paths.filter((candidate) => appOf(candidate) === app)) {
      // Read before the link opens: without a change to wait for, the checks below could pass on
      // the screen before.
      const before = device.labels();
      device.openLink(`kovapos://${path}`);
      await expect.poll(device.labels, path).not.toEqual(before);
      await device.settle();
      expect(device.failures, path).toEqual([]);
    }
  });
}
