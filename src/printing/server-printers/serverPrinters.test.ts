/*
 * Checks the texts that tell what a printer receives, and how a printer is registered, deleted and
 * brought back. The three tables call describePrinterRole directly, with printers that carry only
 * the fields a row needs. The two tests after them go through the query cache to the demo server
 * of one shift, which the whole file shares, and use switches to lose or replace its answers.
 */
import { useMutation } from '@tanstack/react-query';
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { collectUndo } from '#tests/collectUndo';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import type { BackendPrinter } from './BackendPrinter';
import { describePrinterRole } from './describePrinterRole';
import { printersQuery, printerWrites, useCreatePrinter, usePrinters } from './printerQueries';

let shift: Awaited<ReturnType<typeof startTestShift>>;

beforeAll(async () => {
  shift = await startTestShift();
});
afterAll(() => shift.end());

/**
 * Its id is the one that `all` and `receipts` name, so the settings of a row decide what this
 * printer is chosen for.
 */
const printer = (printStation?: string) => ({ id: 'p', printStation }) as BackendPrinter;
const all = { defaultKitchenPrinterId: 'p', defaultReceiptPrinterId: 'p' };
const receipts = { defaultKitchenPrinterId: null, defaultReceiptPrinterId: 'p' };
const UNUSED = 'Su estación BARRA no la usa ninguna categoría: por ahí no le va a llegar nada.';

// Undefined settings count as still loading, while null ones already give a label. Undefined
// stations raise no warning, but an empty list means that no category uses the station. Names
// match without regard to case and outer spaces: ' barra ' is served by 'Barra'.
it.each([
  ['settings that still load', 'Barra', undefined, [], 'Cargando…', null],
  ['a served station', ' barra ', {}, ['', 'Barra'], 'Comandas de BARRA', null],
  ['all of it', 'BARRA', all, ['Barra'], 'Comandas de BARRA, todo lo demás y comprobantes', null],
  ['no station', undefined, all, [], 'Todas las comandas y comprobantes', null],
  ['an unused station', 'Barra', receipts, [], 'Comprobantes', UNUSED],
  ['unknown categories', 'Barra', null, undefined, 'Comandas de BARRA', null],
  [
    'nothing but an unused station',
    'Barra',
    { defaultKitchenPrinterId: '' },
    [],
    'No recibe nada',
    'Ninguna categoría usa la estación BARRA. Asignásela a una categoría en el catálogo, o elegí esta impresora en Ajustes de sucursal.',
  ],
  [
    'nothing',
    ' ',
    null,
    [],
    'No recibe nada',
    'No tiene estación ni está elegida en Ajustes de sucursal, así que no le llega ninguna impresión.',
  ],
])('tells what a printer receives: %s', (_case, station, settings, stations, label, hint) => {
  expect(describePrinterRole(printer(station), settings, stations)).toMatchObject({ label, hint });
});

// The chosen printer has no station, so it gets whatever no other printer takes. The bar takes
// dishes away from it only while it is active and some category uses its station: 'barra' matches
// 'Barra', but with 'PATIO' everything stays with the chosen one.
it.each([
  ['the bar has its own', {}, 'Comandas sin estación propia'],
  ['that of the bar is off', { isActive: false }, 'Todas las comandas'],
  ['no dish belongs to the other one', { printStation: 'PATIO' }, 'Todas las comandas'],
])('tells what the printer of the kitchen receives where %s', (_case, changes, label) => {
  const bar = { id: 'bar', printStation: 'barra', isActive: true, ...changes } as BackendPrinter;
  const chosen = { defaultKitchenPrinterId: 'p' };
  const registered = [bar, printer()];
  expect(describePrinterRole(printer(), chosen, ['Barra'], registered).label).toBe(label);
});

it.each([
  ['the one that the branch has chosen', { defaultKitchenPrinterId: 'nueva' }, ['nueva', null]],
  ['the first one, where it has chosen none', {}, [null, 'vieja']],
])('of two printers with the same station, dishes go to %s', (_which, chosen, takers) => {
  const registered = ['vieja', 'nueva'].map(
    (id) => ({ id, name: id, printStation: 'COCINA', isActive: true }) as BackendPrinter,
  );
  const roles = registered.map((one) => describePrinterRole(one, chosen, ['Cocina'], registered));
  // A printer that loses its dishes names the one that takes them between « and ». For 'nueva' as
  // the chosen one this gives ['nueva', null]: the first printer points to the second, which
  // itself has no such hint.
  const told = roles.map(({ hint }) => hint?.match(/^«(.+)» tiene la misma estación/)?.[1] ?? null);
  expect(told).toEqual(takers);
});

it('registers a printer once although the answer is lost, and brings a deleted one back', async () => {
  const undo = collectUndo();
  const { result } = renderHook(
    () => ({
      printers: usePrinters(),
      create: useCreatePrinter(),
      remove: useMutation(printerWrites.remove),
    }),
    { wrapper: shift.wrapper },
  );
  const names = () => result.current.printers.data?.map(({ name }) => name);
  // The later lists are compared whole with these two names, so a printer that was registered
  // twice would show up as a second 'Barra'.
  await waitFor(() => expect(names()).toEqual(['Caja', 'Cocina']));

  shift.demo.switches.add({ method: 'POST', path: 'printers', lose: 'answer' });
  const input = { name: 'Barra', type: 'NETWORK', connectionType: 'WIFI' } as const;
  const { id } = await act(() => result.current.create.mutateAsync(input));
  await waitFor(() => expect(names()).toEqual(['Caja', 'Cocina', 'Barra']));

  await act(() => result.current.remove.mutateAsync(id));
  await waitFor(() => expect(names()).toEqual(['Caja', 'Cocina']));
  // The restore loses its answer as the creation did, and the printer still has to come back
  // exactly once.
  shift.demo.switches.add({ method: 'POST', path: 'printers/*/restore', lose: 'answer' });
  act(undo);
  await waitFor(() => expect(names()).toEqual(['Caja', 'Cocina', 'Barra']));
});

it('knows the printers also of a server that pages their list', async () => {
  const items = [{ id: 'p', name: 'Barra' }];
  shift.demo.switches.add({
    method: 'GET',
    path: 'printers',
    answer: { status: 200, body: { items } },
  });
  // The test before may have left a list in the shared cache, and fetchQuery would return that one
  // while it is fresh instead of asking the server.
  queryClient.removeQueries({ queryKey: printersQuery.queryKey });
  // The body wraps its list in `items`, yet the query has to give the bare array.
  expect(await queryClient.fetchQuery(printersQuery)).toEqual(items);
});
