/*
 * Checks, against the demo service, that a movement far down the list is still found and its
 * opposite worked out.
 */
import '@/core/device/writeBehindStorage';
import { found } from '#demo/engine/refusal';
import { moveStock } from '#demo/flows/stockBook';
import { itemId } from '#demo/seed/inventory';
import { startTestShift } from '#tests/startTestShift';
import { latestMovements } from './moveOnce';
import { dueFor } from './takeBackMovement';

test('a movement is found behind a hundred later ones, though the service lists fifty at a time', async () => {
  const { demo, end } = await startTestShift();
  demo.settings.sendsShortPages = true;
  const id = itemId('Harina');
  const flour = found(demo.state.inventoryItems.get(id), 'the flour');
  moveStock(demo, flour, 4, { type: 'MANUAL_ADJUSTMENT' });
  // Read before the sales, while the adjustment is still the newest row.
  const [movement] = await latestMovements(id);
  for (let sale = 0; sale < 100; sale += 1) moveStock(demo, flour, -1, { type: 'ORDER_DEDUCTION' });
  // A hundred sales put it in place 101, on the third page of fifty. Sales correct nothing, so all
  // of +4 is due back.
  expect(await dueFor({ itemId: id, movement: found(movement, 'the movement') })).toBe(-4);
  await end();
});
