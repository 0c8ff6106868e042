/*
 * Runs the hook over the real cart store and the demo service, and changes the dining mode, the
 * catalogue's rules and the cart beneath it to see its message follow.
 */
import '@/core/device/writeBehindStorage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { groupId, optionId, productId } from '#demo/seed/catalog';
import { productNamed } from '#tests/productNamed';
import { startTestShift } from '#tests/startTestShift';
import { useActiveOrderStore } from '../../cart/activeOrderStore';
import { productLine } from '../../cart/productLine';
import { useOptionProblem } from './useOptionProblem';

it('names the line that has more options than a delivery allows, or lacks one', async () => {
  const shift = await startTestShift();
  const cart = useActiveOrderStore.getState();
  const plain = { unitPrice: '7900.00' };
  const sauce = { groupId: groupId('Salsas'), priceDelta: '0', name: 'Pebre' };
  cart.clearOrder();
  cart.setDiningMode('TAKEAWAY');
  cart.addItem({
    productId: productId('Papas fritas'),
    variantId: null,
    name: 'Papas fritas',
    quantity: 1,
    unitPrice: '3500.00',
    options: [{ ...sauce, optionId: optionId('Salsas', 'Pebre'), quantity: 3 }],
    notes: null,
    modifierFreeQuota: {},
  });
  const { result } = renderHook(useOptionProblem, { wrapper: shift.wrapper });
  // The hook also gives null before it has a bundle, so the request has to be seen first.
  await waitFor(() => expect(shift.takeCalls()).toContainEqual(expect.stringMatching(/bundle$/)));
  expect(result.current).toBeNull();
  // The line stays as it is: three units of one sauce pass for takeaway and are too many for
  // delivery.
  act(() => cart.setDiningMode('DELIVERY'));
  await waitFor(() => expect(result.current).toMatch(/^Papas fritas: Sobran opciones: Salsas/));

  // Set before the next dish is in the cart, so that the bundle the hook then asks for has
  // required groups.
  for (const assignment of shift.demo.state.modifierAssignments.values()) {
    assignment.required = true;
  }
  cart.clearOrder();
  cart.addItem(productLine(productNamed('Barros Luco', { id: productId('Barros Luco') }), plain));
  await waitFor(() => expect(result.current).toMatch(/^Barros Luco: Falta elegir: Agregados/));
  await shift.end();
});
