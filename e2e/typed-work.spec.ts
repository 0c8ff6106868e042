/*
 * Checks that typed work isn't lost without a question, whatever takes somebody away from it: a
 * tap beside a sheet, a closed tab, the way back, another branch, signing out, an ended session or
 * an interruption. Most tests type something, try to leave, answer "Seguir editando", and look for
 * the same value again; "Descartar" then has to let them go. Saves are held back and released by
 * hand where the moment of leaving matters. The reverse is checked, too: empty forms and saves
 * that are under way where nobody has to wait ask nothing.
 */
import type { Page } from '@playwright/test';
import { callWaiter } from '#demo/flows/guests';
import { BRANCHES } from '#demo/seed/businesses';
import { productId } from '#demo/seed/catalog';
import { SAMPLE_PASSWORD } from '#demo/seed/people';
import type { Demo } from '#demo/startDemo';
import {
  button,
  expect,
  field,
  fillIn,
  holdBack,
  holdNextWrite,
  isPhone,
  openAs,
  openScreen,
  openSheet,
  press,
  storeSession,
  tapBeside,
  test,
  wholePage,
} from './fixtures';
import { scan } from './scanner';
import { placeOrder } from './sell';

/** The owner's opening hours, and the field that the tests type into. */
async function openHours(page: Page, demo: Demo) {
  // The hours are reached through the branch's settings, so going back has a page of the app to
  // lead to.
  await openAs(page, demo, '/settings/branch');
  await press(page, 'Horarios de atención');
  return field(page, 'Apertura Martes, franja 1');
}

test('what was typed in a sheet outlives a tap beside it, a closed tab, and a save that is refused late', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, '/inventory/suppliers');
  await press(page, 'Nuevo proveedor');
  // Nothing is typed yet, so the sheet closes without a question.
  await tapBeside(page);
  await expect(openSheet(page)).toHaveCount(0);

  await press(page, 'Nuevo proveedor');
  const name = field(page, 'Nombre*');
  await name.fill('Verduras Quillay');
  // The waiting begins before the tab is closed, or the dialog could come and go unseen.
  // Dismissing it keeps the page, and the test goes on with the same sheet.
  const question = page.waitForEvent('dialog');
  await page.close({ runBeforeUnload: true });
  await (await question).dismiss();
  await tapBeside(page);
  await press(page, 'Seguir editando');
  await expect(name).toHaveValue('Verduras Quillay');

  demo.switches.add({ method: 'POST', path: 'suppliers', answer: { status: 422 } });
  // The hold stands before the press, so that the tap falls between sending the form and its
  // refusal. If that tap closed the sheet, the 422 would find no form to return to.
  const letSave = await holdNextWrite(page, '**/api/suppliers');
  await press(page, 'Crear proveedor');
  await tapBeside(page);
  letSave();
  await expect(openSheet(page).getByText(/Solicitud rechazada/)).toBeVisible();
  await expect(name).toHaveValue('Verduras Quillay');

  // Escape is another way out of the sheet, and asks like the tap does.
  await page.keyboard.press('Escape');
  await press(page, 'Descartar');
  await expect(openSheet(page)).toHaveCount(0);
});

test('a page with unsaved hours asks before somebody goes back, to another branch or home', async ({
  page,
  demo,
}) => {
  const opening = await openHours(page, demo);
  await opening.fill('08:15');
  await press(page, 'Guardar horarios');
  await expect(page.getByText('Horario de atención guardado')).toBeVisible();
  // A new row counts as unsaved work although nothing was typed into it.
  await press(page, 'Agregar franja a Lunes');
  await page.goBack();
  await press(page, 'Seguir editando');
  // Staying once must not use the question up: the next step back has to ask again, and must keep
  // the newer value.
  await opening.fill('09:15');
  await page.goBack();
  await press(page, 'Seguir editando');
  await expect(opening).toHaveValue('09:15');
  if (!isPhone(page)) {
    await button(page, 'Cambiar de sucursal').first().click();
    await press(page, 'Boldo Concón');
    await press(page, 'Seguir editando');
    await press(page, 'Cuenta');
    await press(page, 'Cerrar sesión');
    await press(page, 'Seguir editando');
    await expect(opening).toHaveValue('09:15');
  }
  await page.goBack();
  await press(page, 'Descartar');
  // After "Descartar" the step back that was asked for is carried out; it needs no second press.
  await expect(page).toHaveURL('/settings/branch');
});

test('each page that another branch would cost typed work asks', async ({ page, demo }) => {
  test.skip(isPhone(page), 'A phone changes the branch at home.');
  // Stops at the point where the question is due, and leaves the answer to the caller.
  const moveToBeach = async () => {
    await button(page, 'Cambiar de sucursal').first().click();
    await press(page, 'Boldo Concón');
  };
  // The price of a combo is saved without a question, the ingredient on top of it isn't.
  await openAs(page, demo, `/catalog/${productId('Colación')}/bundle`);
  await field(page, 'Precio').fill('7770');
  await press(page, 'Inventario');
  await press(page, 'Stock Actual');
  await press(page, 'Nuevo ingrediente');
  await field(page, 'Nombre*').fill('Merkén');
  await moveToBeach();
  await press(page, 'Seguir editando');
  await expect(field(page, 'Nombre*')).toHaveValue('Merkén');
});

test('who signs out while a form is being saved is let go after that, or asked where it fails', async ({
  page,
  demo,
}) => {
  test.skip(isPhone(page), 'The form covers the way out there.');
  const opening = await openHours(page, demo);
  // The hold decides which request waits: the write alone, or already the reading before it.
  // Without an answer the save succeeds once it is let go; with one it is refused. The switch and
  // the hold both have to be set before the button is pressed.
  const signOutWhileSaving = async (hold: typeof holdBack, answer?: { status: number }) => {
    demo.switches.add({ method: 'PATCH', path: 'branches/*', answer });
    const letSave = await hold(page, '**/api/branches/*');
    await press(page, 'Guardar horarios');
    await press(page, 'Cuenta');
    await press(page, 'Cerrar sesión');
    // Signing out waits for the save instead of cutting it off. The message has to be there before
    // the save is released, or the test would show nothing about waiting.
    await expect(page.getByText('Todavía se está guardando').last()).toBeVisible();
    letSave();
  };
  await opening.fill('08:15');
  await signOutWhileSaving(holdNextWrite, { status: 422 });
  // The refused save turns the waiting into a question, as the typed hours exist only on the page.
  await press(page, 'Seguir editando');
  await expect(opening).toHaveValue('08:15');
  // Saving begins with a look at the branch.
  await signOutWhileSaving(holdBack);
  await expect(page).toHaveURL(/login/);
});

test('what was typed waits for the same person when their session is ended from another device', async ({
  page,
  demo,
}) => {
  // Behind the business there is the person's account, which ends, too.
  await storeSession(page, demo, 'duena@boldo.test', { account: true });
  await openScreen(page, '/settings/branch');
  await press(page, 'Horarios de atención');
  const opening = field(page, 'Apertura Martes, franja 1');
  await opening.fill('08:15');
  const endSession = async () => {
    // Not before the press: the app may hear of it by itself, and cover the button.
    demo.switches.add({
      method: 'PATCH',
      path: 'branches/*',
      // Runs when the save arrives, so the session ends between the press and the answer.
      // Returning true lets the switch apply to this request.
      when() {
        demo.state.signIns.clear();
        return true;
      },
    });
    await press(page, 'Guardar horarios');
    await expect(page.getByText('Tu sesión se cerró')).toBeVisible();
  };
  await endSession();
  // Nothing of it is in sight, and no way leads back to it.
  await expect(button(page, 'Guardar horarios')).toHaveCount(0);
  // The way back must not uncover the form. The same person gets it by signing in again, which is
  // tried next.
  await page.goBack();
  await press(page, 'Seguir');
  await expect(page.getByText(/También se cerró la sesión de tu cuenta/)).toBeVisible();
  await field(page, 'Contraseña').fill(SAMPLE_PASSWORD);
  await press(page, 'Seguir');
  await expect(opening).toHaveValue('08:15');
  // The text in the field isn't enough: it also has to be possible to save it with the new
  // session.
  await press(page, 'Guardar horarios');
  await expect(page.getByText('Horario de atención guardado')).toBeVisible();

  // The same again, but now somebody else signs in and must not find these hours.
  await opening.fill('09:15');
  await endSession();
  await page.getByRole('link', { name: 'Entrar con otra cuenta' }).click();
  await press(page, 'Entrar con otra');
  await fillIn(page, { 'Correo electrónico': 'garzon@boldo.test', Contraseña: SAMPLE_PASSWORD });
  await press(page, 'Iniciar sesión');
  // Waits until the other person's page has come up. On a page that is still empty the check below
  // would pass for nothing.
  await expect(button(page, 'Entrar a Boldo Centro')).toBeVisible();
  await expect(wholePage(page).getByLabel('Apertura Martes, franja 1')).toHaveCount(0);
});

/** Puts another window in front for a moment. */
async function lookElsewhere(page: Page) {
  // What it says of the focus holds as long as the session does.
  const device = await page.context().newCDPSession(page);
  // No target is named, so this means the window of the page to which the session belongs.
  const { windowId } = await device.send('Browser.getWindowForTarget');
  const show = (windowState: 'minimized' | 'normal') =>
    device.send('Browser.setWindowBounds', { windowId, bounds: { windowState } });
  const hasFocus = () => page.evaluate(() => document.hasFocus());
  // Playwright lets a page believe that it has the focus even behind other windows. Without
  // switching that off, hasFocus() would stay true and the loop below would never see false.
  await device.send('Emulation.setFocusEmulationEnabled', { enabled: false });
  await show('minimized');
  // The window changes some time after the command is answered, so the focus is asked for until it
  // has gone.
  await expect.poll(hasFocus).toBe(false);
  await show('normal');
  await device.send('Emulation.setFocusEmulationEnabled', { enabled: true });
  await expect.poll(hasFocus).toBe(true);
}

test('whoever is interrupted in the middle of a number goes on there', async ({ page, demo }) => {
  await openAs(page, demo, '/inventory/receive');
  await field(page, 'Buscar ingrediente').fill('Harina');
  await page.getByRole('button', { name: /^Harina, / }).click();
  const kilos = field(page, 'Cantidad recibida (kg)');
  await kilos.click();
  // The number is typed in four pieces, with an interruption after each of the first three: '1',
  // ',0', '5' and '2' make '1,052'. The keys go to whatever has the focus, so a lost focus or a
  // caret in another place would show in the result.
  await page.keyboard.type('1');
  callWaiter(demo, { table: '4' });
  await press(page, 'Silenciar aviso');
  await expect(kilos).toBeFocused();
  await page.keyboard.type(',0');
  await page.goBack();
  await press(page, 'Seguir editando');
  await expect(kilos).toBeFocused();
  await page.keyboard.type('5');
  await lookElsewhere(page);
  await page.keyboard.type('2');
  await expect(kilos).toHaveValue('1,052');

  // Whoever comes to it by themselves types another number.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Shift+Tab');
  callWaiter(demo, { table: '5' });
  await press(page, 'Silenciar aviso');
  await expect(kilos).toBeFocused();
  // Coming back with the keyboard marks the whole number, and the mark has to outlive the notice
  // as well. So '3' replaces '1,052' instead of making '1,0523'.
  await page.keyboard.type('3');
  await expect(kilos).toHaveValue('3');
});

test('a code that is scanned into a name saves nothing yet', async ({ page, demo }) => {
  await openAs(page, demo, '/catalog/categories');
  await press(page, 'Nueva categoría');
  const name = field(page, 'Nombre*');
  await name.click();
  await scan(page, '7801234500024');
  await expect(name).toHaveValue('7801234500024');
  await name.fill('Ofertas');
  // Enter pressed by hand does save. The scanned code left the sheet open, with the code in the
  // field.
  await page.keyboard.press('Enter');
  await expect(openSheet(page)).toHaveCount(0);
  // The state is read once, without retries, so the sheet has to be gone before.
  const names = [...demo.state.categories.values()].map((category) => category.name);
  expect(names).toContain('Ofertas');
  expect(names).not.toContain('7801234500024');
});

test('"Cancelar" and the set-up\'s "Cerrar" ask before typed work is lost', async ({
  page,
  demo,
}) => {
  await openAs(page, demo, '/catalog/modifiers');
  await press(page, 'Nuevo grupo');
  const group = openSheet(page).getByRole('textbox').first();
  await group.fill('Aderezos');
  await press(page, 'Cancelar');
  await press(page, 'Seguir editando');
  await expect(group).toHaveValue('Aderezos');

  const items = [{ productId: productId('Ave palta'), unitPrice: '5900.00', quantity: 1 }];
  // The order is placed straight in the demo, since only the sheet for its name is of interest.
  const { order } = await placeOrder(demo, { diningMode: 'TAKEAWAY', items });
  await openAs(page, demo, `/orders/${order.id}`);
  await press(page, 'Más acciones de la orden');
  await press(page, 'Poner nombre');
  await openSheet(page).getByLabel('Nombre', { exact: true }).fill('Mesa del ventanal');
  await press(page, 'Cancelar');
  await press(page, 'Descartar');
  await expect(openSheet(page)).toHaveCount(0);

  // What was switched or chosen is work, too.
  await openAs(page, demo, '/catalog/promotions');
  await page.getByRole('button', { name: /^Vecinos del barrio/ }).click();
  await press(page, 'Vigencia');
  const isActive = openSheet(page).getByRole('switch', { name: /^Promoción activa/ });
  await isActive.click();
  await press(page, 'Cancelar');
  await press(page, 'Seguir editando');
  // The switch keeps its new position. Going back to the stored one would lose the choice just as
  // silently as closing the sheet.
  await expect(isActive).not.toBeChecked();

  const id = productId('Cazuela de vacuno');
  await openAs(page, demo, '/catalog');
  await press(page, 'Platos de fondo');
  await page.getByRole('button', { name: /Cazuela de vacuno/ }).click();
  const isOffered = page.getByRole('switch', { name: /^Ofrecer este producto/ });
  await isOffered.click();
  await press(page, 'Atrás o menú');
  await press(page, 'Seguir editando');
  await expect(isOffered).not.toBeChecked();
  // Nobody waits for a save on a page that stays open after it.
  const letSave = await holdNextWrite(page, `**/api/products/${id}`);
  await press(page, 'Guardar disponibilidad');
  // The save is still held, yet leaving asks nothing and the catalog opens at once.
  await press(page, 'Atrás o menú');
  await expect(page).toHaveURL('/catalog');
  letSave();
  // The save ends after the page has been left, so its effect is waited for in the demo's state.
  await expect.poll(() => demo.state.products.get(id)?.isActive).toBe(false);

  await storeSession(page, demo, 'duena@boldo.test');
  await page.goto(`/onboarding/branch-setup?branchId=${BRANCHES.center}&step=local`);
  const address = field(page, 'Dirección');
  await address.fill('Irarrázaval 3000');
  await press(page, 'Cerrar');
  await press(page, 'Seguir editando');
  await expect(address).toHaveValue('Irarrázaval 3000');
  // The question comes a second time, and only this answer may give the address up.
  await press(page, 'Cerrar');
  await press(page, 'Descartar');
  await expect(page).not.toHaveURL(/branch-setup/);
});
