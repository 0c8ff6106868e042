/*
 * Renders one chip per case and expects the text for its status or reservation in the colour that
 * belongs to it.
 */
import { render, screen } from '@testing-library/react-native';
import { colors } from '@/ui/tokens';
import { TableChip } from './TableChip';
import type { DiningTable } from './types';

// In the last row guests still sit at the table, so the chip drops the reservation it was given
// and says “Ocupada”.
test.each([
  ['Disponible', colors.success, {}, undefined],
  ['Reservada', colors.info, { status: 'RESERVED' }, undefined],
  ['20:00 · Ricardo', colors.info, {}, '20:00 · Ricardo'],
  ['Ocupada', colors.warning, { status: 'OCCUPIED' }, '20:00 · Ricardo'],
] as const)('a table that is “%s” has the colour of that', (text, color, state, reservedFor) => {
  const table = { id: '5', code: '5', seats: 4, status: 'AVAILABLE', ...state } as DiningTable;
  render(
    <TableChip
      table={table}
      selected={false}
      reservedFor={reservedFor}
      onPress={() => undefined}
    />,
  );
  expect(screen.getByText(text)).toHaveStyle({ color });
});
