/*
 * Has an owner edit the website, its domain, its designs and a branch's store in the browser, and
 * compares what was saved with the records in demo.state. The tests also change those records and
 * the service's answers while the page is open, which stands for a second editor, a lost answer or
 * a DNS entry that appears later. Steps build on each other: a text typed early may be checked
 * many steps after.
 */
import type { Locator } from '@playwright/test';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import type { Demo } from '#demo/startDemo';
import { expect, loseAnswer, openAs, openSheet, press, tapTwice, test } from './fixtures';

function websiteOf(demo: Demo) {
  // This is the service's own record and not a copy. The tests write into it as another editor
  // would, and read it again after a save.
  const website = demo.state.websites.get(RESTAURANT);
  if (!website) throw new Error('The restaurant has no website.');
  return website;
}

/** Below it, and not over it. */
async function isBelow(lower: Locator, upper: Locator) {
  // boundingBox gives null for an element that is not visible, and then the answer is false. With
  // an upper box at y 100 and 20 high, the lower one has to start at 120 or more.
  const [low, high] = await Promise.all([lower.boundingBox(), upper.boundingBox()]);
  return low !== null && high !== null && low.y >= high.y + high.height;
}

test('two people edit the website, publish it and connect a domain at the third try', async ({
  page,
  demo,
}) => {
  demo.state.qrPoints.clear();
  const site = websiteOf(demo);
  const unpublished = { status: 'DRAFT', domainOrSubdomain: null, primaryColor: null } as const;
  Object.assign(site, unpublished);
  await openAs(page, demo, '/online/website');
  const publish = page.getByRole('button', { name: 'Habilitar web' });
  await expect(page.getByText('Elige tu dirección pública')).toBeVisible();
  // There is no address yet, and without one the site can't be published.
  await expect(publish).toBeDisabled();

  await page.getByLabel('Título del menú').fill('Carta de invierno');
  await press(page, 'Dirección y SEO');
  await page.getByLabel('Subdominio público').fill('cafe-aliwen');
  await press(page, 'Guardar cambios');
  await expect(page.getByText(/^Puede que ya lo use otro negocio/)).toBeVisible();
  await page.getByLabel('Subdominio público').fill('');
  await press(page, 'Usar cocina-boldo como subdominio');
  // A second person saves these while the page still holds the old values. The save below must
  // send the first person's changes and leave the other's number and template alone.
  Object.assign(site, { whatsappNumber: '+56 9 5555 0000', templateId: 'nori' });
  // The page does not hear how its save ended, and still has to arrive at a saved site instead of
  // an error.
  await loseAnswer(page, '**/api/tenant-website-config');
  await press(page, 'Guardar cambios');
  await expect(page.getByText('Sitio actualizado')).toBeVisible();
  await expect(page.getByText('Nori', { exact: true })).toBeVisible();
  expect(site).toMatchObject({
    menuTitle: 'Carta de invierno',
    domainOrSubdomain: 'cocina-boldo',
    whatsappNumber: '+56 9 5555 0000',
    primaryColor: null,
  });

  const name = page.getByLabel('Nombre del negocio');
  await expect(publish).toBeEnabled();
  await name.fill('');
  // What is published would not be what the owner sees.
  await expect(publish).toBeDisabled();
  await press(page, 'Guardar cambios');
  // An empty name is not kept: after saving, the field shows the business's name again.
  await expect(name).toHaveValue('Cocina Boldo');
  // The second tap must neither disturb the publishing nor leave a dialog open.
  await tapTwice(page, publish);
  await expect(page.getByText('Publicado', { exact: true })).toBeVisible();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  // The footer with its button is gone, and the page still needs the room.
  await expect(page.getByRole('toolbar', { name: 'Dock' })).toBeHidden();
  await expect(page.getByRole('link', { name: /cocina-boldo/ })).toBeVisible();

  const footer = page.getByLabel('Pie de página (opcional)');
  // Left unsaved on purpose. Connecting and removing the domain reloads nothing over it, so the
  // text is still in the field at the end and goes out with the last save.
  await footer.fill('Abierto todo el año');
  await page.getByLabel('Tu dominio').fill(' https://www.boldo.cl/ ');
  await press(page, 'Conectar dominio');
  const attempts = () =>
    demo.switches.received.filter(({ path }) => path.endsWith('verify-ownership')).length;
  // Both tries fail because the DNS records are not there yet. Waiting for the request and then
  // for the button makes sure that the next press counts as a new try.
  for (const attempt of [1, 2]) {
    await press(page, 'Verificar propiedad');
    await expect.poll(attempts).toBe(attempt);
    await expect(page.getByRole('button', { name: 'Verificar propiedad' })).toBeEnabled();
  }
  await expect(
    page.getByText('Aún no detectado — revisa el DNS y reintenta').first(),
  ).toBeVisible();
  // From now on the records are found, and ownership, DNS and HTTPS are passed one after the
  // other.
  demo.settings.dnsRecordsExist = true;
  await press(page, 'Verificar propiedad');
  await press(page, 'Verificar DNS');
  await press(page, 'Comprobar HTTPS');
  await expect(page.getByText('Tu dominio está andando')).toBeVisible();
  await expect(
    page.getByRole('link', { name: 'Abrir www.boldo.cl en el navegador' }),
  ).toBeVisible();

  await press(page, 'Quitar dominio');
  await press(page, 'Quitar');
  await expect(page.getByRole('link', { name: /cocina-boldo/ })).toBeVisible();
  await expect(footer).toHaveValue('Abierto todo el año');
  await press(page, 'Guardar cambios');
  await expect.poll(() => site.footerText).toBe('Abierto todo el año');
});

test('a design is applied whole, a branch keeps colours of its own, and guests follow', async ({
  page,
  demo,
}) => {
  const site = websiteOf(demo);
  await openAs(page, demo, '/online/website');
  await press(page, 'Ver vista previa de Bistró');
  await press(page, 'Previsualizar plantilla Aura');
  await press(page, 'Usar plantilla Aura');
  await press(page, 'Estilos completos y paletas');
  await press(page, 'Ver diseño Fiestas Patrias');
  const apply = openSheet(page).getByRole('button', { name: 'Aplicar este diseño' });
  // The template Aura is chosen but not saved yet. Applying a design has to wait until those
  // changes are saved, as they are below.
  await expect(apply).toBeDisabled();
  await page.keyboard.press('Escape');
  await press(page, 'Guardar cambios');
  await expect.poll(() => site.templateId).toBe('aura');

  await press(page, 'Ver diseño Fiestas Patrias');
  // The service fails twice. The sheet stays open behind the notice, so the owner can apply the
  // design again from there, and it closes once that has worked.
  demo.switches.add({ path: 'community-presets/*/apply', times: 2, answer: { status: 503 } });
  await apply.click();
  await press(page, 'Aplicar');
  await press(page, 'Entendido');
  await apply.click();
  await press(page, 'Aplicar');
  await expect(openSheet(page)).toHaveCount(0);
  await expect(
    page.getByRole('button', { name: 'Ver diseño Fiestas Patrias, activo' }),
  ).toBeVisible();
  await expect(page.getByText('Cantina', { exact: true }).first()).toBeVisible();
  await press(page, 'Menú público');
  await page.getByRole('switch', { name: 'Mostrar precios' }).click();
  // Exact, because the name with ", activo" would match as well. One changed setting is enough for
  // the design to be no longer the active one.
  await expect(
    page.getByRole('button', { name: 'Ver diseño Fiestas Patrias', exact: true }),
  ).toBeVisible();
  await press(page, 'Guardar cambios');
  await expect.poll(() => site.presetId).toBe(null);
  // The link to the design is gone, but the colour it brought stays: a design is copied into the
  // site's own settings.
  expect(site).toMatchObject({ showPrices: false, primaryColor: '#1D3F8F' });

  await openAs(page, demo, '/online/store');
  await page.getByRole('radio', { name: /^Revista/ }).click();
  // Polled, as the preview needs a moment to take up the new layout.
  await expect
    .poll(() => isBelow(page.getByText('Papas rústicas'), page.getByText('$8.900')))
    .toBe(true);
  await press(page, 'Elegir Fondo: #FFFDF7');
  await openSheet(page).getByLabel('Código HEX').last().fill('#1b2333');
  await press(page, 'Aplicar color');
  await expect(page.getByText('Tu menú va a costar de leer')).toBeVisible();
  await page.getByLabel('Texto del banner (opcional)').fill('  ');
  await press(page, 'Guardar cambios');
  await expect(page.getByText('Tienda actualizada')).toBeVisible();
  // The colour typed in small letters is stored in capitals, and a banner of mere spaces becomes
  // null. The primary colour was not touched and stays null, so the branch does not store a colour
  // of its own for it. The warning about reading did not stop the save.
  expect(demo.state.branchStores.get(BRANCHES.center)).toMatchObject({
    menuBackgroundColor: '#1B2333',
    menuPrimaryColor: null,
    menuBannerText: null,
    menuLayoutStyle: 'MAGAZINE',
  });

  await openAs(page, demo, '/online/followers');
  await expect(page.getByText('oficina@aliwen.test')).toBeVisible();
  await expect(page.getByText('Cliente', { exact: true })).toBeVisible();
  await press(page, 'Siguen el negocio');
  await expect(page.getByText('Sofía Henríquez')).toBeVisible();
  await expect(page.getByLabel('Seguidores del negocio: 2')).toBeVisible();
});
