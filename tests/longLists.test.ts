/*
 * Fills tables of one shared demo state with 120 more rows and checks that the app's query hooks
 * still deliver the row wanted. The shift is started once before the tests and ended after them,
 * so rows added by one test stay for the next; each test fills a different table. A test fills
 * first and renders its hook afterwards, inside the wrapper of the shift.
 */
import '@/core/device/writeBehindStorage';
import { renderHook, waitFor } from '@testing-library/react-native';
import { found } from '#demo/engine/refusal';
import { BRANCHES, RESTAURANT } from '#demo/seed/businesses';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { put, rowsOf, type Table } from '#demo/state';
import { startTestShift } from '#tests/startTestShift';
import { useCategories } from '@/domain/catalog/categories/categoryQueries';
import { useModifierGroups } from '@/domain/catalog/modifiers/modifierGroupQueries';
import { useUserLabels } from '@/domain/people/useUserLabels';
import { usePosPaymentMethods } from '@/domain/sales/payments/methods/paymentMethodQueries';
import { usePromotions } from '@/domain/sales/promotions/promotionQueries';
import { fetchClosedSession, useClosedSessions } from '@/domain/till/tillQueries';
import { useMenuPlans } from '@/features/menus/plans/menuPlanQueries';

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeAll(async () => {
  shift = await startTestShift();
});
afterAll(() => shift.end());

/**
 * A function, because the table of cases below is built before beforeAll has set the shift.
 */
const state = () => shift.demo.state;

function addCopies<Row extends { id: string; tenantId: string }>(table: Table<Row>, sample?: Row) {
  const row = found(sample ?? rowsOf(table, RESTAURANT)[0], 'a sample');
  // Only the id differs from the sample, so the copies "copy 1" to "copy 120" belong to its tenant
  // as well.
  for (let number = 1; number <= 120; number++) put(table, { ...row, id: `copy ${number}` });
}

const PLAN = {
  ...{ id: '', tenantId: RESTAURANT, menuId: '', date: '2026-12-30', mealPeriod: 'LUNCH' },
  ...{ startMinute: 0, endMinute: 60, locationId: null, notes: null },
  ...{ isPublished: false, deletedAt: null },
};

/**
 * No data yet counts as an empty list, so waitFor can go on asking while the query loads.
 */
const idsOf = (rows: readonly { id: string }[] = []) => rows.map(({ id }) => id);

it.each<[string, () => void, () => readonly string[]]>([
  ['promotions', () => addCopies(state().promotions), () => idsOf(usePromotions().data?.items)],
  ['menu plans', () => addCopies(state().menuPlans, PLAN), () => idsOf(useMenuPlans().data?.items)],
  ['categories', () => addCopies(state().categories), () => idsOf(useCategories().data)],
  [
    'groups of options',
    () => addCopies(state().modifierGroups),
    () => idsOf(useModifierGroups().data),
  ],
  ['names of colleagues', () => addCopies(state().members), () => [...useUserLabels().keys()]],
  [
    'ways to pay',
    () => addCopies(state().paymentMethods),
    () => idsOf(usePosPaymentMethods().data),
  ],
])('%s are read to the last', async (_what, fill, useIds) => {
  fill();
  const ids = renderHook(useIds, { wrapper: shift.wrapper }).result;
  // The row put last must arrive; a list that stops after, say, 50 rows would time out here.
  await waitFor(() => expect(ids.current).toContain('copy 120'));
});

it('finds the closings of a branch behind those of all others', async () => {
  const { tills } = state();
  const till = found(tills.get(SAMPLE_TILL), 'the till');
  // Comes before the copying, so that all 120 copies are closed too and compete with this till.
  Object.assign(till, { status: 'CLOSED' });
  addCopies(tills, { ...till, locationId: BRANCHES.beach });
  const { result } = renderHook(() => useClosedSessions(BRANCHES.center, 5), {
    wrapper: shift.wrapper,
  });
  // With a limit of 5, taking five of the 121 closings first and the branch afterwards could leave
  // this list empty.
  await waitFor(() => expect(idsOf(result.current.data)).toEqual([SAMPLE_TILL]));
  // It was open for longer than all of them.
  expect(await fetchClosedSession(SAMPLE_TILL)).toMatchObject({ id: SAMPLE_TILL });
});
