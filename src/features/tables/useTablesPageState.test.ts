/*
 * Switches table T4 off in the demo data and checks that the page state lists it only once the
 * hook is rendered again with editing on.
 */
import '#tests/rights/OnePage';
import { renderHook, waitFor } from '@testing-library/react-native';
import { tableId } from '#demo/seed/floor';
import { startTestShift } from '#tests/startTestShift';
import { useTablesPageState } from './useTablesPageState';

test('a table that is switched off is found only while somebody edits the room', async () => {
  const shift = await startTestShift();
  Object.assign(shift.demo.state.tables.get(tableId('T4')) ?? {}, { isActive: false });
  const room = renderHook(useTablesPageState, { wrapper: shift.wrapper, initialProps: false });
  const codes = () => room.result.current.visible.map(({ code }) => code);
  // T5 shows that the tables have arrived. Before that, the absence of T4 would prove nothing.
  await waitFor(() => expect(codes()).toContain('T5'));
  expect(codes()).not.toContain('T4');
  room.rerender(true);
  expect(codes()).toContain('T4');
  await shift.end();
});
