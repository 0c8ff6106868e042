/*
 * Checks that nothing which reaches a till late moves its buttons under somebody's finger. Answers
 * are held back and let go one at a time, while a loop inside the page notes the height at which
 * the buttons stand. The first test does so for the cashier's till and again for the office's view
 * of it; the second compares the centre of one button before and after a late reminder. The holds
 * have to stand before the page is opened, and the watching has to begin before the answers are
 * let go.
 */
import type { Page } from '@playwright/test';
import { courierId } from '#demo/seed/couriers';
import { startDeliveries } from './deliveries';
import { button, centerOf, expect, holdBack, openAs, press, test } from './fixtures';
import { sell } from './sell';

const BUTTONS = /^(Entrada|Salida|Registrar movimiento|Cerrar caja)$/;

/** Where each of the till's buttons has stood since it came up. One that was never pushed has one place. */
async function watchButtons(page: Page) {
  const places = await page.evaluateHandle((names) => {
    const seen: Record<string, number[]> = {};
    const look = () => {
      for (const element of document.querySelectorAll('[role=button]')) {
        const name = element.getAttribute('aria-label') ?? element.textContent ?? '';
        const { top, height } = element.getBoundingClientRect();
        // A button that isn't laid out reports a top of 0, which would count as a second place.
        if (!names.test(name) || height === 0) continue;
        const tops = seen[name] ?? [];
        // Only a change is added: tops of 310, 310 and 334 are kept as [310, 334].
        if (tops.at(-1) !== Math.round(top)) seen[name] = [...tops, Math.round(top)];
      }
      requestAnimationFrame(look);
    };
    look();
    return seen;
  }, BUTTONS);
  // The handle refers to the living object in the page, so the places are those seen up to the
  // call, not up to the start.
  return () => places.jsonValue();
}

/** Lets the answers come one after the other. What each one brings has to be on the screen before the next. */
async function holdFigures(page: Page) {
  const parts = ['expected-cash', 'payment-breakdown', 'couriers'];
  const [cash, collected, couriers] = await Promise.all(
    parts.map((part) => holdBack(page, `**/${part}`)),
  );
  return async () => {
    // The 83.190 already includes the 26.190 that the couriers carry, which leaves 57.000 for the
    // float and the first sale. Sales by card or transfer don't add to it, so the same text serves
    // both visits.
    for (const [answer, text] of [
      [cash, '$83.190'],
      [collected, /^Débito/],
      [couriers, 'Incluye $26.190 que tienen los repartidores'],
    ] as const) {
      answer?.();
      await expect(page.getByText(text)).toBeVisible();
    }
  };
}

test('figures that come late, or change, move no button of a till', async ({ page, demo }) => {
  await (await sell(demo, 2))();
  await (await sell(demo, 1))('Débito');
  const evening = await startDeliveries(demo);
  const order = await evening.order({ address: 'Merced 480', fee: 2490, portions: 3 });
  await evening.deliver(await evening.assign(order, courierId('Javiera Muñoz')));

  const answerTill = await holdFigures(page);
  await openAs(page, demo, '/pos-session');
  await button(page, 'Cerrar caja').waitFor();
  const ofTill = await watchButtons(page);
  await answerTill();
  await (await sell(demo, 1))('Transferencia');
  // Without such news, a till's figures may be half a minute old.
  demo.realtime.emitToAll('pos:session_opened');
  await expect(page.getByText(/^Transferencia/)).toBeVisible();
  // One number in a list means that the button never moved. A button that never came up fails
  // this, too.
  expect(await ofTill()).toEqual({
    Entrada: [expect.any(Number)],
    Salida: [expect.any(Number)],
    'Cerrar caja': [expect.any(Number)],
  });

  const answerOffice = await holdFigures(page);
  await openAs(page, demo, '/pos-all-sessions');
  await press(page, 'Caja de Matías Soto');
  await button(page, 'Cerrar caja').waitFor();
  const ofOffice = await watchButtons(page);
  await answerOffice();
  expect(await ofOffice()).toEqual({
    'Registrar movimiento': [expect.any(Number)],
    'Cerrar caja': [expect.any(Number)],
  });
});

test('a reminder of the opening count that comes late pushes no button away', async ({
  page,
  demo,
}) => {
  demo.state.tills.clear();
  const answer = await holdBack(page, '**/pos/opening-count');
  await openAs(page, demo, '/pos-session');
  const place = await centerOf(button(page, 'Abrir caja'));
  answer();
  await expect(page.getByText('Hay productos limitados sin contar hoy')).toBeVisible();
  expect(await centerOf(button(page, 'Abrir caja'))).toEqual(place);
});
