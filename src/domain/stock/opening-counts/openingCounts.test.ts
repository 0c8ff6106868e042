/*
 * Checks how the opening count is asked for, how typed text is read as a count, and the writes
 * from start to end against a demo shift. The long test depends on its order, since each step
 * builds on the stock the one before left: a count of 6 is recorded, a second one of 5 finds it,
 * and a correction then brings the stock to 5.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook } from '@testing-library/react-native';
import { itemId } from '#demo/seed/inventory';
import { expectFailures } from '#tests/expectFailures';
import { repeatPosts } from '#tests/repeatPosts';
import { startTestShift } from '#tests/startTestShift';
import { setToastAdapter } from '@/core/notices/addToast';
import { countedQuantity } from './countedQuantity';
import { openingCountPrompt } from './openingCountPrompt';
import { useAmendOpeningCount, useRecordOpeningCount } from './openingCountWrites';

const item = { inventoryItemId: '1', name: 'Torta', unit: 'unidad', expectedQuantity: '6' };

test.each([
  ['none', 'before the answer', undefined, true],
  ['none', 'once counted', { done: true, required: true, items: [item] }, true],
  ['required', 'also of who may not count', { done: false, required: true, items: [] }, false],
  ['suggested', 'to who may count', { done: false, required: false, items: [item] }, true],
  ['none', 'for nothing to count', { done: false, required: false, items: [] }, true],
  ['none', 'to who may not count', { done: false, required: false, items: [item] }, false],
])('the count is %s %s', (prompt, _case, status, canCount) => {
  expect(openingCountPrompt(status, canCount)).toBe(prompt);
});

it('takes zero for a count, and a lone point, nothing or less than that for none', () => {
  // `Number('')` would be 0, so blank text has to be caught before it is converted; "2." converts
  // to 2, a lone point to no number.
  const counts = ['1.5', '2.', '0', '.', '', '-2'].map(countedQuantity);
  expect(counts).toEqual([1.5, 2, 0, null, null, null]);
});

test('of two who count for the opening, the second hears what the first has recorded, and can correct it', async () => {
  const shift = await startTestShift();
  const say = jest.fn();
  setToastAdapter({ add: say });
  const { result } = renderHook(
    () => ({ record: useRecordOpeningCount(), amend: useAmendOpeningCount() }),
    { wrapper: shift.wrapper },
  );
  // With nothing in `shown`, the check for changed units has nothing to compare.
  const count = (cakes: number) => ({
    lines: [{ inventoryItemId: itemId('Torta tres leches'), countedQuantity: cakes }],
    shown: [],
  });
  // A browser sends it twice, and the service refuses the second one.
  const twice = repeatPosts(1);
  await act(() => result.current.record.mutateAsync(count(6)));
  twice.mockRestore();
  expect(say).not.toHaveBeenCalled();
  // This resolves instead of failing: the count already there is taken as the outcome, and the
  // toast tells that 6 stands, not 5.
  await act(() => result.current.record.mutateAsync(count(5)));
  expect(say.mock.lastCall?.[0].description).toContain('contaste 5, y hay 6 unidades.');

  const { state, switches } = shift.demo;
  const entry = [...state.openingCounts.values()].at(-1);
  const amendment = { ...count(5), entryId: entry?.id ?? '', reason: 'Una se cayó' };
  const amend = () => result.current.amend.mutateAsync(amendment);
  expectFailures();
  // With the request lost, the correction has to fail. With only the answer lost, below, the
  // history shows the 5 and the same call succeeds.
  switches.add({ path: 'pos/opening-count/amend', lose: 'request' });
  await act(() => expect(amend()).rejects.toThrow());
  switches.add({ path: 'pos/opening-count/amend', lose: 'answer' });
  await act(amend);
  expect(state.inventoryItems.get(itemId('Torta tres leches'))?.quantityOnHand).toBe('5');
  await shift.end();
});
