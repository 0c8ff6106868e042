/*
 * Checks that a refused save is still reported after the sheet that sent it is gone. Four hooks
 * run through the same steps: fill in if needed, save, unmount before the answer, then wait for
 * the danger toast. The demo backend answers POST requests with 422, and a fake toast adapter
 * records what would be shown.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { groupId, productId, variantId } from '#demo/seed/catalog';
import { startTestShift } from '#tests/startTestShift';
import { setToastAdapter } from '@/core/notices/addToast';
import { useModifierAssignForm } from './assignment/useModifierAssignForm';
import { useModeOverrideRow } from './overrides/useModeOverrideRow';
import { useVariantOverrideRow } from './overrides/useVariantOverrideRow';
import { useCreditPoolForm } from './pools/useCreditPoolForm';

const PRODUCT = productId('Barros Luco');
const onDone = jest.fn();

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  jest.spyOn(console, 'error').mockReturnValue();
  shift = await startTestShift();
});
afterEach(() => shift.end());

/**
 * Each wrapper reduces its hook to `fill` and `save`, so the table below can treat them alike.
 */
function useGroupForm() {
  const { change, submit } = useModifierAssignForm(PRODUCT, undefined, onDone);
  return { fill: () => change({ modifierGroupId: groupId('Salsas') }), save: submit };
}

function usePoolForm() {
  const { change, submit } = useCreditPoolForm(PRODUCT, undefined, onDone);
  return { fill: () => change({ name: 'Salsas', credits: '2' }), save: submit };
}

const general = { minSelect: 0, maxSelect: 1 };

/**
 * The row hooks need no `fill`: they are saved with the values they start from.
 */
const useModeRow = () =>
  useModeOverrideRow({ pmgId: 'pmg', general, mode: 'DELIVERY', rule: undefined });

const useVariantRow = () =>
  useVariantOverrideRow({
    pmgId: 'pmg',
    general,
    variantId: variantId('Barros Luco'),
    variantName: 'Barros Luco',
    rule: undefined,
  });

test.each<[string, () => { fill?: () => void; save: () => unknown }]>([
  ['an assigned group', useGroupForm],
  ['a pool', usePoolForm],
  ['what differs for delivery', useModeRow],
  ['what differs for a variant', useVariantRow],
])('whoever closed the sheet while it saved %s still hears of a refusal', async (_what, useIt) => {
  const add = jest.fn();
  setToastAdapter({ add });
  shift.demo.switches.add({ method: 'POST', path: '**/*', answer: { status: 422 } });
  const sheet = renderHook(useIt, { wrapper: shift.wrapper });
  act(() => sheet.result.current.fill?.());
  // The promise is deliberately not awaited, so that the unmount on the next line comes while the
  // request is still under way.
  act(() => void sheet.result.current.save());
  sheet.unmount();
  await waitFor(() =>
    expect(add).toHaveBeenCalledWith(expect.objectContaining({ color: 'danger' })),
  );
  // A refusal must not count as done, even though nobody is left to see the form.
  expect(onDone).not.toHaveBeenCalled();
});
