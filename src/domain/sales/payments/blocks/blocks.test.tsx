/*
 * Checks the cash suggestions as a plain function, then renders the tip section and the method
 * selector and presses them as a cashier would. Elements are found by their spoken labels, so a
 * change of wording in those components breaks these tests too.
 */
import '@/core/device/writeBehindStorage';
import { fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';
import type { PosPaymentMethod } from '../types';
import { cashChoices } from './cashChoices';
import { PaymentMethodSelector } from './PaymentMethodSelector';
import { TipSection } from './TipSection';

// Notes have to be above the exact sum: 1000 isn't offered for a total of 1000. Four at most are
// shown, so 800 loses the 20,000 note, and 25,000 is beyond the largest. Centavos are rounded
// before the comparison: 12,473.65 asks for 12,474.
it.each([
  [3200, 3200, [5000, 10_000, 20_000]],
  [800, 800, [1000, 2000, 5000, 10_000]],
  [1000, 1000, [2000, 5000, 10_000, 20_000]],
  [25_000, 25_000, []],
  [12_473.65, 12_474, [20_000]],
  [4347.3, 4347, [5000, 10_000, 20_000]],
])('for %p the customer gives %p or one of %j', (total, exact, notes) => {
  expect(cashChoices(total)).toEqual({ exact, notes });
});

/**
 * Labels of the lit chips. The state and the label may each sit under an aria prop or its older
 * accessibility counterpart, so both are read.
 */
const highlighted = () =>
  screen
    .getAllByRole('button')
    .filter((chip) => chip.props['aria-selected'] ?? chip.props.accessibilityState?.selected)
    .map((chip) => chip.props['aria-label'] ?? chip.props.accessibilityLabel);

/**
 * Stands in for the parent that holds the tip, since `TipSection` has no state. It keeps the tip
 * and the typed flag across a rerender with another base.
 */
function Tips({ base, onTip }: { base: number; onTip: (tip: number) => void }) {
  const [[tip, isTyped], setTip] = useState([0, false]);
  const change = (next: number, isNextTyped = false) => {
    setTip([next, isNextTyped]);
    onTip(next);
  };
  return (
    <TipSection
      base={base}
      tip={tip}
      isTyped={isTyped}
      onChange={change}
      percents={[10, 15]}
      allowCustom
      mandatory={false}
    />
  );
}

it('a tip keeps its amount when the total changes, and can be typed', () => {
  const onTip = jest.fn();
  render(<Tips base={15_990} onTip={onTip} />);
  expect(highlighted()).toEqual(['Sin propina']);
  fireEvent.press(screen.getByLabelText('10%'));
  expect(onTip).toHaveBeenLastCalledWith(1599);
  expect(highlighted()).toEqual(['10%']);
  screen.rerender(<Tips base={14_000} onTip={onTip} />);
  // The tip is still 1599, but 10% of 14,000 is 1400, so no chip matches it.
  expect(highlighted()).toEqual([]);

  fireEvent.press(screen.getByLabelText('Otro'));
  const field = screen.getByPlaceholderText('Monto de propina');
  // "Otro" takes over the amount that was there, and the field shows it with a thousands
  // separator.
  expect(field.props.value).toBe('1.599');
  fireEvent.changeText(field, '');
  expect(onTip).toHaveBeenLastCalledWith(0);
  // An emptied field counts as 0 but is still typed, so "Sin propina" doesn't light up.
  expect(highlighted()).toEqual(['Otro']);
});

it('shows the chosen method alone, with a way back', () => {
  const methods: PosPaymentMethod[] = [
    { id: 'cash', name: 'Efectivo', type: 'CASH', isActive: true },
    { id: 'card', name: 'Crédito', type: 'CARD', isActive: true },
  ];
  const [onSelect, onClear] = [jest.fn(), jest.fn()];
  const selector = { methods, surchargeLabels: { card: '+3%' }, onSelect };
  render(<PaymentMethodSelector {...selector} selectedId="cash" />);
  fireEvent.press(screen.getByLabelText('Crédito, recargo +3%'));
  expect(onSelect).toHaveBeenCalledWith('card');

  screen.rerender(<PaymentMethodSelector {...selector} selectedId="card" onClear={onClear} />);
  expect(screen.queryByText('Efectivo')).toBeNull();
  fireEvent.press(screen.getByLabelText('Crédito seleccionado, recargo +3%'));
  // Still the one call from before the rerender: pressing the settled tile did nothing.
  expect(onSelect).toHaveBeenCalledTimes(1);
  fireEvent.press(screen.getByLabelText('Cambiar el medio de pago, hoy Crédito'));
  expect(onClear).toHaveBeenCalledTimes(1);
});
