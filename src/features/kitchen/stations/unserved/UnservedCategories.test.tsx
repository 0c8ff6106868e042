/*
 * Checks when the notice about products that no station receives appears, and what its button
 * changes. Each test starts its own shift, edits the stations in the demo state before rendering,
 * and ends the shift itself. As a missing notice looks the same as one that hasn't loaded, the
 * tests wait for the requests before they judge.
 */
import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { categoryId } from '#demo/seed/catalog';
import { printerId } from '#demo/seed/printers';
import { stationId } from '#demo/seed/stations';
import { pairTestPrinters } from '#tests/paper/pairTestPrinters';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { UnservedCategories } from './UnservedCategories';

const CHOSEN = { defaultKitchenPrinterId: printerId('Cocina') };

// The same printer counts differently by place: it silences the notice on a board beside the
// cooks, but not where stations are set up. There only a kitchen printer chosen for the branch
// does.
it.each([
  ['is told where people set up the stations of a till with a printer', undefined, {}, true],
  ['isn’t on a board whose device prints beside the cooks', stationId('Cocina'), {}, false],
  ['isn’t where the branch has chosen a printer for its kitchen', undefined, CHOSEN, false],
])('what no station receives %s', async (_where, screenId, settings, isTold) => {
  const shift = await startTestShift();
  shift.setBranch(settings);
  // Each station now takes Postres alone, which leaves the other categories without one.
  for (const station of shift.demo.state.kdsScreens.values()) {
    station.filterCategoryIds = [categoryId('Postres')];
  }
  pairTestPrinters({});
  render(<UnservedCategories screenId={screenId} />, { wrapper: shift.wrapper });
  // The request has to be seen first: before it starts nothing is being fetched either, and the
  // next wait would pass at once.
  await waitFor(() => expect(shift.takeCalls()).toContain('GET categories'));
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  expect(screen.queryByText(/^Ninguna pantalla recibe/) !== null).toBe(isTold);
  await shift.end();
});

// A station that still lists the id of a deleted category goes on receiving its products. Once no
// station lists it, they are reported together with those without a category.
it.each([
  ['goes on where it went before', true],
  ['is told of like all without a category where nobody received it', false],
])('what is sold of a deleted category %s', async (_how, isReceived) => {
  const shift = await startTestShift();
  const { categories, kdsScreens } = shift.demo.state;
  const coffees = categoryId('Cafetería');
  Object.assign(categories.get(coffees) ?? {}, { deletedAt: 'today' });
  for (const station of kdsScreens.values()) {
    if (!isReceived)
      station.filterCategoryIds = station.filterCategoryIds.filter((id) => id !== coffees);
  }
  render(<UnservedCategories />, { wrapper: shift.wrapper });
  await waitFor(() => expect(shift.takeCalls()).toContain('GET products'));
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  const notice = screen.queryByText('Ninguna pantalla recibe los productos sin categoría');
  expect(notice === null).toBe(isReceived);
  await shift.end();
});

it('what the tables miss is offered to a station with categories, also beside one for all deliveries', async () => {
  const shift = await startTestShift();
  pairTestPrinters();
  const { kdsScreens } = shift.demo.state;
  const kitchen = found(kdsScreens.get(stationId('Cocina')), 'the kitchen');
  // No categories but one dining mode: it takes all products, though only for deliveries. Orders
  // at the tables still need another station.
  const deliveries = {
    ...kitchen,
    id: 'reparto',
    name: 'Reparto',
    filterCategoryIds: [],
    filterDiningModes: ['DELIVERY' as const],
  };
  kdsScreens.set(deliveries.id, deliveries);
  const all = kitchen.filterCategoryIds;
  const sweets = categoryId('Postres');
  // Only Cocina loses Postres, after the copy was made, so tables miss it while deliveries don't.
  kitchen.filterCategoryIds = all.filter((id) => id !== sweets);
  render(<UnservedCategories screenId={deliveries.id} />, { wrapper: shift.wrapper });
  // The notice is opened on Reparto but names Cocina. Giving Reparto a category would end its
  // taking all of them.
  fireEvent.press(await screen.findByText('Mostrar en Cocina'));
  await waitFor(() => expect(kitchen.filterCategoryIds).toContain(sweets));
  expect(deliveries.filterCategoryIds).toEqual([]);
  // The notice goes once the stations have been read again, which is later than the save.
  await waitFor(() => expect(screen.queryByText(/^Ninguna pantalla recibe/) === null).toBe(true));
  await shift.end();
});
