/*
 * Checks what a stored text makes of the station mode after a fresh start, and when a device is
 * warned that its branch prints elsewhere.
 */
import { keyValueStore } from '@/platform/keyValueStore';
import type { BackendPrinter } from '../server-printers/BackendPrinter';
import { checkStationRoutes } from './checkStationRoutes';

it.each([
  ['{}', false],
  ['{"enabled":"true"}', false],
  ['{"enabled":true,"resumeOnBoot":false}', true],
])('a device that stored %s starts as a station: %s', async (stored, enabled) => {
  await keyValueStore.setItem('kova.stationMode.v1', stored);
  // The store lives in its module, so each row needs a new one. The storage has to stay the same
  // object, or the new module might not find the text that was just stored.
  jest.resetModules();
  jest.doMock('@/platform/keyValueStore', () => ({ keyValueStore }));
  const { hydrateStationMode, stationModeSnapshot }: typeof import('./stationMode') =
    require('./stationMode');
  await hydrateStationMode();
  expect(stationModeSnapshot()).toMatchObject({ enabled, hydrated: true });
});

const printers = ['K', 'R', 'P'].map((id) => ({ id, name: `Sala ${id}` })) as BackendPrinter[];

// A route of null or an empty one counts as none. One linked printer among the routes is enough
// for silence, and a printer named twice appears once in the message.
it.each([
  ['one of two is served', ['K', 'R'], ['R'], null],
  ['nothing is routed', [null, ''], ['P'], null],
  ['nothing is linked', ['K'], [], null],
  [
    'others are served',
    ['K', 'R', 'K'],
    ['P'],
    'Esta sucursal manda las impresiones a "Sala K" y "Sala R", y este equipo está vinculado a "Sala P": no las va a tomar. Cambiá el ruteo en Ajustes de sucursal, o vinculá la térmica a "Sala K" y "Sala R".',
  ],
  [
    'the records are gone',
    ['X'],
    ['Y'],
    'Esta sucursal manda las impresiones a "otra impresora" y este equipo no tiene esa ficha vinculada: no las va a tomar.',
  ],
])('warns of prints that go past this device: %s', (_case, routes, linked, message) => {
  expect(checkStationRoutes(routes, linked, printers)?.message ?? null).toBe(message);
});
