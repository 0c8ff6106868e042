/*
 * Puts three failed print jobs into the demo and has the owner settle them in the app: one is
 * printed again, one discarded, and one declared printed after its discard has failed. The test
 * holds the same job objects that the server changes, so it reads their status directly, and sets
 * one back to see that the app doesn't show it again.
 */
import type { Page } from '@playwright/test';
import { addPrintJob } from '#demo/flows/printJobs';
import { RESTAURANT } from '#demo/seed/businesses';
import { printerId } from '#demo/seed/printers';
import type { Demo } from '#demo/startDemo';
import { expect, openScreen, openSheet, press, storeSession, test } from './fixtures';

/**
 * Gives a new job the state of a failed one. The message is the text by which the test finds it on
 * the page.
 */
function addFailedJob(demo: Demo, errorMessage: string) {
  const { id } = addPrintJob(demo, RESTAURANT, {
    printerId: printerId('Cocina'),
    orderId: null,
    type: 'COMANDA_COCINA',
    payloadJson: {},
  });
  const job = demo.state.printJobs.get(id);
  if (!job) throw new Error('The job is missing.');
  return Object.assign(job, { status: 'FAILED', attempts: 1, errorMessage } as const);
}

const openQueue = async (page: Page) => {
  await openScreen(page, '/settings/print-queue');
};

test('the owner sorts out what did not print', async ({ page, demo }) => {
  const [queued, discarded, refused] = ['Sin papel', 'Tapa abierta', 'Lejos'].map((text) =>
    addFailedJob(demo, text),
  );
  await storeSession(page, demo, 'duena@boldo.test');
  await openQueue(page);
  const retry = page.getByRole('button', { name: 'Reintentar' });
  // Every div around the row matches as well; the last one in the document is the innermost, which
  // is the row itself.
  const row = page.locator('div').filter({ hasText: 'Sin papel' }).filter({ has: retry }).last();
  await row.getByRole('button', { name: 'Reintentar' }).click();
  await expect(page.getByText('En cola')).toBeVisible();
  expect(queued?.status).toBe('PENDING');

  await page.getByRole('button', { name: 'Sin imprimir · 2' }).click();
  await press(page, 'Sin imprimir · 2');
  const sheet = openSheet(page);
  await expect(sheet.getByText('Tapa abierta')).toBeVisible();
  // One of the two discards fails, so "Tapa abierta" goes, "Lejos" stays, and the notice counts 1.
  demo.switches.add({
    path: `print-jobs/${refused?.id}/resolve`,
    answer: { status: 503 },
  });
  await press(page, 'Descartar todos sin imprimir');
  await page.getByRole('alertdialog').getByText('Descartar sin imprimir').click();
  await expect(page.getByText('Quedaron 1 sin descartar').first()).toBeVisible();
  await expect(sheet.getByText('Tapa abierta')).toBeHidden();
  expect([discarded?.status, refused?.status]).toEqual(['CANCELLED', 'FAILED']);

  // What the server still reports doesn't come back.
  Object.assign(discarded ?? {}, { status: 'FAILED' });
  await press(page, 'Ya salió en papel');
  await press(page, 'Sí, salió en papel');
  await expect(sheet.getByText('No hay impresiones por revisar en esta lista.')).toBeVisible();
  expect(refused?.status).toBe('PRINTED');
});
