/*
 * Checks that the summary card warns of a gift without a trigger, and stays quiet for gifts with
 * one and for other types.
 */
import { render, screen } from '@testing-library/react-native';
import { toFormValues } from '../promotionValues';
import { ScheduleStep } from './ScheduleStep';

it.each([
  ['a gift that nothing starts', { type: 'FREE_ITEM' }, true],
  ['a gift that a dish starts', { type: 'FREE_ITEM', productIds: ['beer'] }, false],
  ['a gift that a category starts', { type: 'FREE_ITEM', categoryIds: ['beers'] }, false],
  ['a discount on everything', { type: 'ORDER_DISCOUNT' }, false],
] as const)('warns before saving of %s', (_case, changes, isWarned) => {
  render(<ScheduleStep fields={{ ...toFormValues(), ...changes }} change={() => {}} />);
  const warning = screen.queryByText('Sin disparador: se regala con cualquier compra.');
  expect(warning !== null).toBe(isWarned);
  // The usual explanation of a gift must give way to the warning, so the two are never shown
  // together.
  expect(screen.queryByText(/^Al comprar un disparador/) !== null).toBe(
    changes.type === 'FREE_ITEM' && !isWarned,
  );
});
