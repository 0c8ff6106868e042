/*
 * Drives the table sheets in a rendered phone frame against a demo backend, and checks both what
 * the screen says and what the backend ends up storing. Each test starts a fresh shift, opens a
 * sheet through Room once the tables have loaded, and often changes the demo records behind its
 * back to play a colleague. Switches lose requests or answers, which tells a write that never
 * arrived from one whose reply went missing.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { BRANCHES } from '#demo/seed/businesses';
import { tableId } from '#demo/seed/floor';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import { websiteQuery } from '@/domain/online-store/website/websiteQueries';
import type { Reservation } from '@/domain/room/reservations/types';
import { useTables } from '@/domain/room/tables/tableQueries';
import type { DiningTable } from '@/domain/room/tables/types';
import { DeletedTablesSheet } from './DeletedTablesSheet';
import { MergeTablesSheet } from './MergeTablesSheet';
import { TableFormSheet } from './TableFormSheet';
import { TableQrSheet } from './TableQrSheet';

jest.mock('expo-router', () => ({ useRouter: () => ({}) }));
// Refusals are written there, too.
jest.spyOn(console, 'error').mockImplementation();

let shift: Awaited<ReturnType<typeof startTestShift>>;
let toasts: AddToastOptions[];
const onClose = jest.fn();

beforeEach(async () => {
  shift = await startTestShift();
  toasts = [];
  // Toasts are collected instead of drawn; push returns the new length, which serves as the
  // returned string.
  setToastAdapter({ add: (toast) => String(toasts.push(toast)) });
});
afterEach(() => {
  jest.clearAllMocks();
  return shift.end();
});

type Draw = (tableNamed: (code: string) => DiningTable) => ReactElement;

/** The sheets stand on a screen that shows the tables. */
function Room({ draw }: { draw: Draw }) {
  // Nothing is drawn until the tables have loaded, so draw can look them up by code. A code that
  // isn't found comes back as undefined despite the cast.
  const { data } = useTables();
  return data ? draw((code) => data.find((table) => table.code === code) as DiningTable) : null;
}

async function open(draw: Draw, title: string) {
  const sheet = (
    <PhoneFrame>
      <Room draw={draw} />
    </PhoneFrame>
  );
  render(sheet, { wrapper: shift.wrapper });
  await screen.findByText(title);
}

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));
const write = (label: string, text: string) =>
  fireEvent.changeText(screen.getByLabelText(label), text);
const isClosed = () => waitFor(() => expect(onClose).toHaveBeenCalledTimes(1));
const titles = () => toasts.map(({ title }) => title);
/**
 * Reads the demo's own record, so a test can look at or alter what the backend holds without
 * touching the app's cache.
 */
const recordOf = (code: string) => shift.demo.state.tables.get(tableId(code));
/**
 * Gives a list rather than one table, so that a duplicate would show.
 */
const tablesNamed = (code: string) =>
  [...shift.demo.state.tables.values()].filter((table) => table.code === code);
/**
 * Requests that aren't GETs, cut down to method, last part of the path and body: a merge reads
 * ['PATCH', 'merge', { intoTableId }].
 */
const writes = () =>
  shift.demo.switches.received
    .filter(({ method }) => method !== 'GET')
    .map(({ method, path, body }) => [method, path.split('/').at(-1), body]);

describe('the form', () => {
  it('creates one table, though nobody hears of it for a while', async () => {
    await open(() => <TableFormSheet onClose={onClose} />, 'Nueva mesa');
    press('Crear mesa');
    // Beside the button, and under the field.
    expect(await screen.findAllByText('El código es obligatorio.')).toHaveLength(2);
    // Untidy input: the code is trimmed to '21', 'abc' falls back to 4 seats and a blank area is
    // stored as null.
    write('Código / número*', ' 21 ');
    write('Comensales', 'abc');
    write('Zona / salón', '  ');
    // The POST reaches the backend and only its answer is lost; the GET never arrives, so the form
    // can't find out that the table exists.
    shift.demo.switches.add({ method: 'POST', path: 'dining-tables', lose: 'answer' });
    shift.demo.switches.add({ method: 'GET', path: 'dining-tables', lose: 'request' });
    press('Crear mesa');
    expect(await screen.findByText(/Sin conexión/)).toBeOnTheScreen();
    expect(tablesNamed('21')).toEqual([expect.objectContaining({ seats: 4, area: null })]);

    // The second save must not create another 21: it ends with one table whose seats went from 4
    // to 6, the number read from '6 personas'.
    write('Comensales', '6 personas');
    press('Crear mesa');
    await isClosed();
    expect(tablesNamed('21')).toEqual([expect.objectContaining({ seats: 6 })]);
    expect(titles()).toEqual(['Mesa creada']);
  });

  it('changes a table that was stored without seats', async () => {
    // Zero seats is what the backend holds; saving another field has to go through and leave the 0
    // alone.
    Object.assign(recordOf('5') ?? {}, { seats: 0 });
    await open((named) => <TableFormSheet table={named('5')} onClose={onClose} />, 'Editar mesa');
    write('Zona / salón', 'Patio');
    press('Guardar cambios');
    await isClosed();
    expect(recordOf('5')).toMatchObject({ seats: 0, area: 'Patio' });
  });

  it('says why a table stays as it was, and sends only what was changed in it', async () => {
    await open((named) => <TableFormSheet table={named('5')} onClose={onClose} />, 'Editar mesa');
    // Changed after the sheet opened, as if by a colleague. The 8 survives the save because seats
    // wasn't edited and so isn't sent.
    Object.assign(recordOf('5') ?? {}, { seats: 8 });
    write('Código / número*', 'T2');
    press('Guardar cambios');
    expect(await screen.findByText(/^Código repetido/)).toBeOnTheScreen();
    write('Código / número*', '5');
    write('Zona / salón', 'Patio');
    press('Guardar cambios');
    await isClosed();
    expect(recordOf('5')).toMatchObject({ code: '5', seats: 8, area: 'Patio' });
  });

  it('keeps a table with an open bill in its branch', async () => {
    await open((named) => <TableFormSheet table={named('2')} onClose={onClose} />, 'Editar mesa');
    fireEvent.press(await screen.findByRole('button', { name: /^Sucursal/ }));
    fireEvent.press(await screen.findByText('Boldo Concón'));
    press('Guardar cambios');
    expect(await screen.findByText(/^Mesa ocupada/)).toBeOnTheScreen();
    expect(writes()).toEqual([]);
  });

  it('says whose reservations lose their table when it is switched off', async () => {
    await open((named) => <TableFormSheet table={named('T1')} onClose={onClose} />, 'Editar mesa');
    const active = screen.getByRole('switch', { name: 'Mesa activa' });
    fireEvent.press(active);
    await screen.findByText(/^Tiene una reserva, que queda sin mesa: Ricardo Bustos/);
    fireEvent.press(active);
    expect(screen.getByText('Visible en el salón')).toBeOnTheScreen();
  });

  it('knows that a table is deleted, though the answer was lost', async () => {
    await open((named) => <TableFormSheet table={named('T5')} onClose={onClose} />, 'Editar mesa');
    // The table is deleted in the demo but the reply is lost, so the sheet must still close and
    // report success.
    shift.demo.switches.add({ method: 'DELETE', path: '**', lose: 'answer' });
    press('Eliminar mesa');
    fireEvent.press(await screen.findByRole('button', { name: 'Eliminar' }));
    await isClosed();
    expect(recordOf('T5')?.deletedAt).toBeTruthy();
    expect(titles()).toEqual(['Mesa eliminada']);
  });
});

it('merges a table into the first one that was tapped', async () => {
  const onMerged = jest.fn();
  await open(
    (named) => (
      <MergeTablesSheet
        source={named('T4')}
        reservationsFor={() => []}
        targets={[named('T3'), named('T5')]}
        onMerged={onMerged}
        onClose={onClose}
      />
    ),
    'Unir la mesa T4',
  );
  shift.demo.switches.add({ method: 'PATCH', path: '**', lose: 'answer' });
  // Two taps with no wait between them: the second falls while the first is running and is
  // dropped, so the one write goes to T5.
  press('Unir con la mesa T5');
  press('Unir con la mesa T3');
  await isClosed();
  expect(onMerged).toHaveBeenCalledTimes(1);
  expect(writes()).toEqual([['PATCH', 'merge', { intoTableId: tableId('T5') }]]);
  expect(titles()).toEqual(['Mesas unidas']);
});

it('merges no table into one that a colleague has deleted', async () => {
  await open(
    (named) => (
      <MergeTablesSheet
        source={named('T4')}
        reservationsFor={() => []}
        targets={[named('T5')].filter(Boolean)}
        onMerged={() => {}}
        onClose={onClose}
      />
    ),
    'Unir la mesa T4',
  );
  Object.assign(recordOf('T5') ?? {}, { deletedAt: '2026-05-08T20:00:00.000Z' });
  press('Unir con la mesa T5');
  await waitFor(() => expect(titles()).toEqual(['Ya no existe']));
  expect(recordOf('T4')?.mergedIntoTableId).toBeNull();
});

// The source is T4 in both cases, so the reserved table is once the source and once the target.
it.each([
  ['T4', 'T5'],
  ['T5', 'T4'],
])(
  'asks before guests who have reserved %s share the account of those who have just sat down at %s',
  async (reserved, taken) => {
    // A quarter past midnight at UTC-4, and the message has to show it as 00:15.
    const startAt = '2026-05-09T00:15:00-04:00';
    const party = { customerName: 'Ricardo Bustos', status: 'CONFIRMED', startAt } as Reservation;
    await open(
      (named) => (
        <MergeTablesSheet
          source={named('T4')}
          reservationsFor={({ code }) => (code === reserved ? [party] : [])}
          targets={[named('T5')]}
          onMerged={() => {}}
          onClose={onClose}
        />
      ),
      'Unir la mesa T4',
    );
    // Set after opening, so the drawn list still has the table as it was; the question appears
    // because the sheet looks at the room again.
    Object.assign(recordOf(taken) ?? {}, { status: 'OCCUPIED' });
    press('Unir con la mesa T5');
    await screen.findByText(/^Está reservada para Ricardo Bustos a las 00:15, y en la/);
    fireEvent.press(screen.getByRole('button', { name: 'Volver' }));
    expect(writes()).toEqual([]);
  },
);

it('names who has reserved a table before it is deleted', async () => {
  await open((named) => <TableFormSheet table={named('T1')} onClose={onClose} />, 'Editar mesa');
  // The bookings come by query; pressing before they have settled could ask the question without
  // the name.
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  press('Eliminar mesa');
  await screen.findByText(/Tiene una reserva.*: Ricardo Bustos/);
});

it('tells of guests whose order nobody has accepted yet before their table is deleted', async () => {
  await open((named) => <TableFormSheet table={named('5')} onClose={onClose} />, 'Editar mesa');
  await waitFor(() => expect(queryClient.isFetching()).toBe(0));
  press('Eliminar mesa');
  await screen.findByText(/Hay gente sentada que pidió por QR \(\w+\)/);
});

describe('the code of a table', () => {
  const showCode = (code: string) =>
    open(
      (named) => <TableQrSheet table={named(code)} canManage onClose={onClose} />,
      `QR · Mesa ${code}`,
    );
  const links = () => screen.queryAllByText(/^https:/).map(({ props }) => props.children);
  const website = () => [...shift.demo.state.websites.values()][0];

  it('waits for the address that the store has now', async () => {
    const known = await queryClient.fetchQuery(websiteQuery);
    // The cache holds an outdated address while the request for the current one is refused. No
    // link may appear from the old one, and after the retry the link carries the address that the
    // demo has.
    queryClient.setQueryData(websiteQuery.queryKey, { ...known, domainOrSubdomain: 'otro-local' });
    shift.demo.switches.add({ path: 'tenant-website-config', answer: { status: 403 } });
    await showCode('5');
    expect(links()).toEqual([]);
    fireEvent.press(await screen.findByRole('button', { name: 'Reintentar' }));
    const permanentId = recordOf('5')?.permanentId;
    await waitFor(() =>
      expect(links()).toEqual([`https://cocina-boldo.kova.example/q/${permanentId}`]),
    );
  });

  it('is not the one that a colleague has moved to another table meanwhile', async () => {
    // Kept outside draw, because draw may run again after the ids have been cleared from table 5.
    const { permanentId = null, qrToken = null } = recordOf('5') ?? {};
    await open((named) => {
      const table = named('5');
      Object.assign(recordOf('5') ?? {}, { permanentId: null, qrToken: null });
      Object.assign(recordOf('T5') ?? {}, { permanentId, qrToken });
      return <TableQrSheet table={table} canManage onClose={onClose} />;
    }, 'QR · Mesa 5');
    expect(await screen.findByText(/^Esta mesa no tiene un QR/)).toBeOnTheScreen();
    expect(links()).toEqual([]);
  });

  it('is made once, also for a store without a name', async () => {
    // Without a name there is no link, yet the code can be made: the id doesn't depend on the
    // address.
    Object.assign(website() ?? {}, { domainOrSubdomain: null });
    await showCode('T5');
    await screen.findByText(/^Podés crear el código ahora/);
    shift.demo.switches.add({ method: 'POST', path: '**', lose: 'answer' });
    press('Generar QR');
    press('Generar QR');
    await screen.findByText(/^El código de esta mesa ya está creado/);
    expect(writes()).toEqual([['POST', 'generate-qr', null]]);
    expect(screen.queryByRole('button', { name: 'Compartir o imprimir cartel' })).toBeNull();
  });
});

it('restores one table for two quick taps, and says which one could not be', async () => {
  for (const code of ['B1', 'B2', 'T1', 'T5']) {
    Object.assign(recordOf(code) ?? {}, { deletedAt: 'x' });
  }
  // T5 goes to another branch, so of the four deleted tables three are listed.
  Object.assign(recordOf('T5') ?? {}, { locationId: BRANCHES.beach });
  await open(() => <DeletedTablesSheet onClose={onClose} />, 'Recuperar mesas');
  await screen.findByText('3 mesas eliminadas');
  const restore = async (code: string) => {
    const name = `Recuperar mesa ${code}`;
    // The rows are held for a moment after the list changes, so the button has to be waited for.
    await waitFor(() => expect(screen.getByRole('button', { name })).toBeEnabled());
    // Both presses fall within one act, so no render comes between them and the disabled state
    // can't be what stops the second.
    act(() => {
      press(name);
      press(name);
    });
  };
  await restore('B1');
  await screen.findByText('2 mesas eliminadas');
  // The list has just shrunk from 3 to 2, and the next row isn't open to taps yet.
  expect(screen.getByRole('button', { name: 'Recuperar mesa B2' })).toBeDisabled();
  expect(writes()).toEqual([['PATCH', 'restore', null]]);

  // B3 takes the code B2, so restoring the deleted B2 runs into a duplicate and is refused.
  Object.assign(recordOf('B3') ?? {}, { code: 'B2' });
  await restore('B2');
  expect(await screen.findByText('La mesa B2 no se recuperó')).toBeOnTheScreen();
  expect(titles()).toEqual(['Mesa B1 recuperada', 'Código repetido']);

  // Outer spaces and capitals don't count in the search; one of the two tables left has 'terraza'
  // in its code or area.
  write('Buscar mesa eliminada', ' TERRAZA ');
  expect(screen.getByText('1 de 2 mesas eliminadas')).toBeOnTheScreen();
});
