/*
 * Drives the real hooks for QR points and tables against the demo service, which each test starts
 * afresh. Writes go through mutations, and the tests then wait for the lists on screen to catch
 * up. Faults are injected through the demo's switches, and some cases read or fill the demo's
 * state directly.
 */
import { useMutation } from '@tanstack/react-query';
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { tableId } from '#demo/seed/floor';
import { qrPointId } from '#demo/seed/qrPoints';
import { startTestShift } from '#tests/startTestShift';
import { stumbleAfter } from '#tests/stumbleAfter';
import { queryClient } from '@/core/cache/queryClient';
import { qrPointKeys } from '@/core/cache/queryKeys';
import { useCreation } from '@/core/writes/useCreation';
import { tableWrites, useGenerateQrToken } from '../tables/tableEditing';
import { useTables } from '../tables/tableQueries';
import { qrPointName } from './qrPointList';
import {
  qrPointWrites,
  useDeleteQrPoint,
  useNfcTagKeys,
  useQrPoints,
  useUpdateQrPoint,
} from './qrPointQueries';

let shift: Awaited<ReturnType<typeof startTestShift>>;
/**
 * Reads the wrapper when called, so it works only once `beforeEach` has started the shift.
 */
const use = <Result>(hook: () => Result) => renderHook(hook, { wrapper: shift.wrapper });

beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

/**
 * Puts both lists and all the writes in one hook, so that a test sees how a write to a point shows
 * in the tables and the other way round.
 */
const openPoints = () =>
  use(() => ({
    points: useQrPoints(),
    tables: useTables(),
    create: useCreation(qrPointWrites.create),
    update: useUpdateQrPoint(),
    remove: useDeleteQrPoint(),
    generate: useGenerateQrToken(),
    changeTable: useMutation(tableWrites.change),
  })).result;

test('a code that was stuck on another table is moved there, and leaves the old one without', async () => {
  const screen = openPoints();
  // Finds a point by its table's code, while `codeOf` asks the table itself. The two come from
  // separate queries, so both must be seen to change.
  const pointOf = (code: string) =>
    screen.current.points.data?.find(({ tableCode }) => tableCode === code)?.id;
  const codeOf = (code: string) =>
    screen.current.tables.data?.find((table) => table.code === code)?.permanentId;
  const id = qrPointId('1');
  // Waits for both lists to load; before that the undefined expected below would prove nothing.
  await waitFor(() => expect([pointOf('1'), codeOf('1')]).toEqual([id, id]));

  await act(() => screen.current.update.mutateAsync({ id, input: { tableId: tableId('T5') } }));
  await waitFor(() => expect([pointOf('1'), pointOf('T5')]).toEqual([undefined, id]));
  // Null and not undefined: table 1 is still in the list, but has no code any more.
  await waitFor(() => expect([codeOf('1'), codeOf('T5')]).toEqual([null, id]));

  // Table 1 is free again and can get a new point, which must then follow the table's new name
  // although only the table was written.
  await act(() => screen.current.generate.mutateAsync(tableId('1')));
  await waitFor(() => expect(pointOf('1')).toBeDefined());
  const input = { code: 'Patio' };
  await act(() => screen.current.changeTable.mutateAsync({ id: tableId('1'), input }));
  await waitFor(() => expect(pointOf('Patio')).toBeDefined());

  // The answer to the deletion is lost, yet the mutation must resolve and both lists must show
  // that the point is gone.
  shift.demo.switches.add({ method: 'DELETE', path: 'qr-points/*', lose: 'answer' });
  await act(() => screen.current.remove.mutateAsync(id));
  await waitFor(() => expect([pointOf('T5'), codeOf('T5')]).toEqual([undefined, null]));
});

test('a kiosk is made once, paused and deleted', async () => {
  const screen = openPoints();
  const kiosks = () =>
    screen.current.points.data
      ?.filter(({ mode }) => mode === 'KIOSK')
      .map((point) => `${qrPointName(point)} ${point.isActive ? 'on' : 'off'}`);
  // Checks the whole list once, so that the later checks for a single entry start from a known
  // state.
  await waitFor(() => expect(kiosks()).toEqual(['Barra on', 'Kiosco entrada off']));

  // The first creation loses its answer and must still succeed.
  shift.demo.switches.add({ method: 'POST', path: 'qr-points', lose: 'answer' });
  await act(() => screen.current.create.mutateAsync({ label: 'Patio' }));
  await waitFor(() => expect(kiosks()).toContain('Patio on'));

  // The service doesn't change a kiosk's name.
  stumbleAfter(shift.demo.switches, { method: 'POST', path: 'qr-points' });
  // This attempt fails for the user, who then corrects the name. The next one must end with the
  // corrected label on the list.
  await act(() => expect(screen.current.create.mutateAsync({ label: 'Terasa' })).rejects.toThrow());
  // Ends the injected faults, so that the second attempt meets a working service.
  shift.demo.switches.clear();
  await act(() => screen.current.create.mutateAsync({ label: 'Terraza' }));
  await waitFor(() => expect(kiosks()).toContain('Terraza on'));

  const id = qrPointId('Barra');
  await act(() => screen.current.update.mutateAsync({ id, input: { isActive: false } }));
  await waitFor(() => expect(kiosks()).toContain('Barra off'));
  await act(() => screen.current.remove.mutateAsync(id));
  await waitFor(() => expect(kiosks()).not.toContain('Barra off'));
});

test('a branch may have more points than one page holds', async () => {
  const { qrPoints } = shift.demo.state;
  const [point] = qrPoints.values();
  if (!point) throw new Error('No table has a code.');
  // Taken before the loop, because the map grows as it is filled.
  const count = qrPoints.size + 120;
  // Each copy has its own key and id, so none replaces another. They are added before the hook
  // first runs, so its first load has to fetch them all.
  for (let id = 1; id <= 120; id++) qrPoints.set(`k${id}`, { ...point, id: `k${id}` });
  const { result } = use(() => useQrPoints());
  await waitFor(() => expect(result.current.data).toHaveLength(count));
});

test('the passwords of tags are forgotten with the form that needs them', async () => {
  const form = use(() => useNfcTagKeys(true));
  // One entry for each of two locations, each with its own list of keys.
  await waitFor(() => expect(form.result.current.data).toHaveLength(2));
  const center = form.result.current.data?.find(({ locationId }) => locationId === BRANCHES.center);
  // The newer key comes first. Only the lengths are compared, 4 bytes and 2, along with the
  // version.
  expect(center?.keys.map(({ pwd, pack, version }) => [pwd.length, pack.length, version])).toEqual([
    [4, 2, 2],
    [4, 2, 1],
  ]);
  // Once no form uses them, the cache must drop the keys by itself; the test removes nothing.
  form.unmount();
  await waitFor(() => expect(queryClient.getQueryData(qrPointKeys.nfcKeys())).toBeUndefined());
});
