/*
 * Checks the courier rules on fixed times and statuses, and then the hooks and components around
 * deliveries against a demo service. Each test of that second part calls start() before it renders
 * anything: it sets `shift`, which holds the wrapper for hooks and components, the service's
 * state, and switches that make a request fail, wait or lose its answer. The tests write to that
 * state directly to play a courier or colleague who acts elsewhere, and then check what the app
 * reads, shows or refuses. The query cache outlives a single render, so some tests clear or
 * invalidate it between two looks.
 */
import '@/core/device/writeBehindStorage';
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import { courierId } from '#demo/seed/couriers';
import { SAMPLE_TILL } from '#demo/seed/tills';
import type { State } from '#demo/state';
import { expectFailures } from '#tests/expectFailures';
import { PhoneFrame } from '#tests/PhoneFrame';
import { placeDelivery } from '#tests/placeDelivery';
import { startTestShift } from '#tests/startTestShift';
import { queryClient } from '@/core/cache/queryClient';
import { setToastAdapter } from '@/core/notices/addToast';
import { useSessionExpectedCash } from '@/domain/till/tillQueries';
import { AssignCourierSheet } from './AssignCourierSheet';
import { CourierCollectsNote, CourierNote } from './CourierNote';
import {
  useCancelDelivery,
  useCourierSettlementPreview,
  useFollowedDelivery,
  usePublishDelivery,
  useSettleCourier,
} from './courierQueries';
import { entregaDemorada, isDeliveryAssignmentActive, resumenReparto } from './deliveryRules';
import {
  isNotACourierError,
  useClaimDelivery,
  useMyCourierProfile,
  useMyDeliveries,
} from './ownDeliveryQueries';
import type { DeliveryAssignment } from './types';

expectFailures();

const PEDRO = courierId('Pedro Catalán');

// A status that the app doesn't know, such as NEW_STATUS, counts as under way: only the three
// terminal ones and an empty value don't.
test.each([
  [[null, undefined, '', 'DELIVERED', 'FAILED', 'CANCELLED'], false],
  [['PENDING', 'ASSIGNED', 'PICKED_UP', 'EN_ROUTE', 'NEW_STATUS'], true],
])('deliveries that are %j are under way: %p', (statuses, isActive) => {
  // The set folds equal answers into one, so a single status that answers differently adds a
  // second member and fails its row.
  expect(new Set(statuses.map(isDeliveryAssignmentActive))).toEqual(new Set([isActive]));
});

test('only a delivery that nobody picked up for 20 whole minutes is late', () => {
  const now = Date.parse('2026-05-01T12:20:00Z');
  const late = (assignedAt: string | null, status: DeliveryAssignment['status'] = 'ASSIGNED') =>
    entregaDemorada({ status, assignedAt }, now);
  // Exactly 20 minutes at 12:20:00, and the limit itself is already late. One second less, on the
  // next line, is not.
  expect(late('2026-05-01T12:00:00Z')).toBe(true);
  expect(late('2026-05-01T12:00:01Z')).toBe(false);
  // Assigned 140 minutes ago, but the courier has left with it, so the wait for the pickup is
  // over.
  expect(late('2026-05-01T10:00:00Z', 'EN_ROUTE')).toBe(false);
  // No time, a text that is no date, and a time that lies ahead of `now` all count as not late.
  expect([late(null), late('mañana'), late('2026-05-02T12:00:00Z')]).toEqual([false, false, false]);
  const underWay = [
    { status: 'ASSIGNED', assignedAt: '2026-05-01T12:00:00Z' },
    { status: 'ASSIGNED', assignedAt: '2026-05-01T12:10:00Z' },
  ] as const;
  // At 12:20 the first trip has waited 20 minutes and the second 10, so one of the two is late.
  // The OFFLINE courier appears in neither of the courier figures.
  expect(resumenReparto([{ status: 'OFFLINE' }, { status: 'BUSY' }], underWay, now)).toEqual({
    disponibles: 0,
    enEntrega: 1,
    enCurso: 2,
    demoradas: 1,
  });
});

describe('with the service', () => {
  let shift: Awaited<ReturnType<typeof startTestShift>>;
  const start = async (email?: string) => {
    shift = await startTestShift(email);
  };
  // Hands back the result object and not its value: `current` has to be read again after each
  // wait, since a later render replaces it.
  const use = <Result,>(hook: () => Result) => renderHook(hook, { wrapper: shift.wrapper }).result;
  // `done` collects the callbacks in the order in which they come, so a test can check both that
  // order and that one of them stayed away.
  const renderSheet = (posOrderId: string, done: string[]) =>
    render(
      <PhoneFrame>
        <AssignCourierSheet
          posOrderId={posOrderId}
          orderLabel="#12"
          onAssigned={() => done.push('assigned')}
          onClose={() => done.push('closed')}
        />
      </PhoneFrame>,
      { wrapper: shift.wrapper },
    );
  afterEach(() => shift.end());

  test('the sheet gives an order to a free courier', async () => {
    await start();
    const { id } = await placeDelivery();
    const done: string[] = [];
    renderSheet(id, done);
    const pick = await screen.findByRole('radio', { name: 'Pedro Catalán, Disponible' });
    expect(screen.getByRole('radio', { name: /Desconectado/ })).toBeDisabled();
    // Nobody is chosen yet. The button works only after the press on a courier below.
    expect(screen.getByRole('button', { name: 'Asignar' })).toBeDisabled();
    fireEvent.press(pick);
    fireEvent.press(screen.getByRole('button', { name: 'Asignar' }));
    await waitFor(() => expect(done).toEqual(['assigned', 'closed']));
    // Reads the delivery through the hook that pages use, so the check covers what the service has
    // stored and not just the sheet's callbacks.
    const delivery = use(() => useFollowedDelivery(id));
    await waitFor(() => expect(delivery.current.data).toMatchObject({ courierId: PEDRO }));
  });

  test('a sheet that was closed too early still tells how it went', async () => {
    jest.spyOn(console, 'error').mockReturnValue();
    await start();
    const told: string[] = [];
    // push() returns the new length, which as a string serves as a different id for each toast.
    setToastAdapter({ add: ({ title = '' }) => String(told.push(title)) });
    const { id } = await placeDelivery();
    const done: string[] = [];
    const assign = async () => {
      const sheet = renderSheet(id, done);
      fireEvent.press(await screen.findByRole('radio', { name: /Pedro/ }));
      fireEvent.press(screen.getByRole('button', { name: 'Asignar' }));
      // Goes away right after the press, before the answer is there. What tells the outcome must
      // therefore not depend on a mounted sheet.
      sheet.unmount();
    };
    // A switch is used up by the request that it answers: the third assign() below succeeds
    // although nobody removes this one or the next.
    shift.demo.switches.add({ path: 'delivery-assignments', answer: { status: 500 } });
    await assign();
    await waitFor(() => expect(told).toEqual(['Error en el servidor']));
    // Somebody was faster, which the service has no words for.
    shift.demo.switches.add({ path: 'delivery-assignments', answer: { status: 409 } });
    await assign();
    await waitFor(() => expect(told).toContain('No se pudo asignar'));
    await assign();
    await waitFor(() => expect(told).toContain('Repartidor asignado'));
    // Another sheet may be open by now.
    expect(done).toEqual(['assigned']);
  });

  test('an order that was offered to all stays with the courier who has taken it meanwhile', async () => {
    await start();
    const { id: posOrderId } = await placeDelivery();
    const page = use(() => ({ publish: usePublishDelivery(), withdraw: useCancelDelivery() }));
    // The service publishes the order, but its answer gets lost. The mutation has to succeed all
    // the same, and without a second offer: the array below must hold exactly one delivery.
    shift.demo.switches.add({ path: 'delivery-assignments/publish', lose: 'answer' });
    await act(() => page.current.publish.mutateAsync({ posOrderId }));
    const offered = [...shift.demo.state.deliveries.values()].filter(
      (one) => one.posOrderId === posOrderId,
    );
    expect(offered).toMatchObject([{ status: 'PENDING' }]);
    // The check above has proved that there is one; the default only satisfies the type.
    const [delivery = deliveryOf(shift.demo.state)] = offered;
    // `courierId: null` says that whoever withdraws it saw an offer that nobody had taken.
    const withdraw = () =>
      page.current.withdraw.mutateAsync({ id: delivery.id, courierId: null, posOrderId });
    const isRefused = () =>
      act(() => expect(withdraw()).rejects.toMatchObject({ courierName: 'Pedro Catalán' }));
    // Pedro takes it before the withdrawal starts, while the page still believes that it is free.
    Object.assign(delivery, { status: 'ASSIGNED', courierId: PEDRO });
    await isRefused();
    expect(delivery.status).toBe('ASSIGNED');

    // This time while the withdrawal is on its way.
    Object.assign(delivery, { status: 'PENDING', courierId: null });
    // The cancellation takes 200 ms and Pedro takes the delivery after 100 ms, so a look
    // beforehand finds it free and can't prevent the clash.
    shift.demo.switches.add({ method: 'PATCH', path: '**/cancel', delayMs: 200 });
    setTimeout(() => Object.assign(delivery, { status: 'ASSIGNED', courierId: PEDRO }), 100);
    await isRefused();
    // Takes the order's second delivery if the withdrawal led to one, or else the first. Either
    // way, Pedro must end up with the order.
    const [, again = delivery] = [...shift.demo.state.deliveries.values()].filter(
      (one) => one.posOrderId === posOrderId,
    );
    expect(again).toMatchObject({ status: 'ASSIGNED', courierId: PEDRO });

    // Who cancels the trip of one courier doesn't take it from the next.
    const javieras = { id: again.id, courierId: courierId('Javiera Muñoz') };
    await act(() => expect(page.current.withdraw.mutateAsync(javieras)).rejects.toThrow());
    expect(again.status).toBe('ASSIGNED');

    // Free again, and this time what the caller saw matches what the service has, so the
    // withdrawal goes through.
    Object.assign(again, { status: 'PENDING', courierId: null });
    await act(() => page.current.withdraw.mutateAsync({ ...again, posOrderId }));
    expect(again.status).toBe('CANCELLED');
  });

  test('whoever cancels or charges an order reads which courier has it, however recently', async () => {
    await start();
    const { id: posOrderId } = await placeDelivery();
    const page = use(() => ({
      publish: usePublishDelivery(),
      delivery: useFollowedDelivery(posOrderId),
    }));
    await act(() => page.current.publish.mutateAsync({ posOrderId }));
    // The cache must hold the offer as PENDING first. Otherwise the notes below would read the
    // delivery for the first time and prove nothing about old data.
    await waitFor(() => expect(page.current.delivery.data?.status).toBe('PENDING'));
    const offered = [...shift.demo.state.deliveries.values()].find(
      (one) => one.posOrderId === posOrderId,
    );
    // Without an offer this fills a throwaway object, and the search for Pedro's name below fails.
    Object.assign(offered ?? {}, { status: 'ASSIGNED', courierId: PEDRO });
    render(
      <PhoneFrame>
        <CourierNote orderId={posOrderId} />
        <CourierCollectsNote order={{ id: posOrderId, diningMode: 'DELIVERY' }} />
      </PhoneFrame>,
      { wrapper: shift.wrapper },
    );
    expect(await screen.findByText('Lo tiene Pedro Catalán')).toBeOnTheScreen();
    // Its customer may have come for it, and a trip that nobody makes costs money, too.
    const advice = /^Lo tiene Pedro Catalán: si lo cobrás acá.*cancelá antes el viaje/;
    expect(screen.getByText(advice)).toBeOnTheScreen();

    Object.assign(offered ?? {}, { status: 'DELIVERED' });
    // Makes the mounted notes read again, since the line above changed the service's state and not
    // the cache.
    await act(() => queryClient.invalidateQueries());
    expect(await screen.findByText('Pedro Catalán ya lo entregó')).toBeOnTheScreen();
  });

  test('whoever charges a delivery that nobody has reads that it may close, where payments close orders', async () => {
    await start();
    const { id } = await placeDelivery();
    const order = { id, diningMode: 'DELIVERY', status: 'AWAITING_DELIVERY' } as const;
    const warning = /^Al cobrarlo puede cerrarse, y después no se le puede asignar/;
    // `&& undefined` drops what render() returns; the tests go on through `screen`.
    const show = () =>
      render(<CourierCollectsNote order={order} />, { wrapper: shift.wrapper }) && undefined;
    show();
    expect(await screen.findByText(warning)).toBeVisible();
    screen.unmount();
    // A copy of a sample delivery under its own id, tied to this order, so the sample itself stays
    // as it is.
    const trip = { ...deliveryOf(shift.demo.state), id: 'made', posOrderId: id };
    shift.demo.state.deliveries.set('made', { ...trip, status: 'DELIVERED' });
    // Without this, the next render could answer from what the first one has read.
    queryClient.clear();
    show();
    // A missing warning means something only once the delivery has been read: first the request
    // must have gone out, then nothing may be loading any more.
    await waitFor(() => expect(shift.takeCalls()).toContain('GET delivery-assignments/by-order'));
    await waitFor(() => expect(queryClient.isFetching()).toBe(0));
    expect(screen.queryByText(warning)).toBeNull();
    screen.unmount();
    shift.demo.state.deliveries.delete('made');
    // With the delivered trip removed, the order is as in the first case and only the branch's
    // setting differs, so that alone must silence the warning.
    shift.setBranch({ posOrderCompletionMode: 'MANUAL' });
    queryClient.clear();
    show();
    await waitFor(() => expect(queryClient.isFetching()).toBe(0));
    expect(screen.queryByText(warning)).toBeNull();
  });

  test('a settled courier is paid out of the till, whose expected cash follows', async () => {
    await start();
    const page = use(() => ({
      preview: useCourierSettlementPreview(PEDRO),
      till: useSessionExpectedCash(SAMPLE_TILL),
      settle: useSettleCourier(),
    }));
    await waitFor(() => expect(page.current.preview.data?.netAmount).toBe('13500.00'));
    await waitFor(() => expect(page.current.till.data).toBeDefined());
    const before = Number(page.current.till.data?.expectedCash);
    // The settlement is booked, but its answer gets lost. The catch below allows the mutation to
    // fail for that, since the figures afterwards are what counts.
    shift.demo.switches.add({ method: 'POST', path: '**/settle', lose: 'answer' });
    await act(() =>
      page.current.settle
        .mutateAsync({ courierId: PEDRO, sessionId: SAMPLE_TILL })
        .catch(() => undefined),
    );
    // The answer was lost, and yet nobody can settle the same trips again.
    expect(page.current.preview.data?.deliveries).toBe(0);
    // The expected cash falls by 5000, not by the netAmount of 13500.00 that the preview showed
    // before.
    expect(Number(page.current.till.data?.expectedCash)).toBe(before - 5000);
  });

  test('the figures of the last settlement never show again', async () => {
    await start();
    // `shift` can serve as the options itself because it has a `wrapper`.
    const first = renderHook(() => useCourierSettlementPreview(PEDRO), shift);
    await waitFor(() => expect(first.result.current.data).toBeDefined());
    first.unmount();
    // Gives timers that start at the unmount, such as the one that drops unused cache entries,
    // time to fire.
    await act(() => new Promise((passed) => setTimeout(passed, 10)));
    // Read right after the first render, before an answer can arrive: any figures here would be
    // old ones from the cache.
    expect(use(() => useCourierSettlementPreview(PEDRO)).current.data).toBeUndefined();
  });

  test('a courier takes a published order; others learn at once that they are none', async () => {
    await start('garzon@boldo.test');
    const { id: posOrderId } = await placeDelivery();
    const published = { ...deliveryOf(shift.demo.state), id: 'd1', posOrderId };
    shift.demo.state.deliveries.set('d1', { ...published, status: 'PENDING', courierId: null });
    const courier = use(() => ({
      profile: useMyCourierProfile(),
      mine: useMyDeliveries(),
      claim: useClaimDelivery(),
    }));
    await waitFor(() => expect(courier.current.profile.data?.status).toBe('AVAILABLE'));
    // The profile turns BUSY and the list fills because the claim refreshes both; the test doesn't
    // wait for the next poll.
    await act(() => courier.current.claim.mutateAsync('d1'));
    await waitFor(() => expect(courier.current.profile.data?.status).toBe('BUSY'));
    await waitFor(() =>
      expect(courier.current.mine.data).toMatchObject([{ deliveryAddress: 'Merced 480' }]),
    );
    await shift.end();

    await start('caja@boldo.test');
    const cashier = use(() => useMyCourierProfile());
    await waitFor(() => expect(isNotACourierError(cashier.current.error)).toBe(true));
    // Exactly one request: the 404 is an answer, so it isn't tried again.
    expect(shift.takeCalls()).toEqual(['GET couriers/me']);
  });
});

/**
 * The first delivery in the order in which the state's map received them. It throws when there is
 * none, so callers get a delivery and no undefined.
 */
function deliveryOf({ deliveries }: State) {
  const [delivery] = deliveries.values();
  if (!delivery) throw new Error('The sample has no delivery');
  return delivery;
}
