/*
 * Opens a Select with 3000 options and checks that the list is cut short while the search still
 * reaches all of them.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { PhoneFrame } from '#tests/PhoneFrame';
import { Select } from './Select';

it('draws a part of a whole shop, and finds the rest by its name', () => {
  const options = Array.from({ length: 3000 }, (_, place) => ({
    value: String(place),
    label: `Té ${place}`,
  }));
  const choose = jest.fn();
  render(
    <PhoneFrame>
      <Select label="Producto" value={null} options={options} onChange={choose} />
    </PhoneFrame>,
  );
  fireEvent.press(screen.getByLabelText('Producto: Seleccionar'));
  // The first 100 are drawn, which leaves 3000 - 100 = 2900 for the note.
  expect(screen.getAllByLabelText(/^Té /)).toHaveLength(100);
  expect(screen.getByText('y 2.900 más — escribí para filtrar.')).toBeTruthy();

  // Typed without the accent, and far beyond the 100 drawn rows.
  fireEvent.changeText(screen.getByLabelText('Buscar'), 'te 2999');
  fireEvent.press(screen.getByLabelText('Té 2999'));
  expect(choose).toHaveBeenCalledWith('2999');
});
