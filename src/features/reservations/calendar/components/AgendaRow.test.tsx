/*
 * Checks the countdown of an agenda row for guests who are late: its words, and the colour that
 * marks only those still due.
 */
import { render, screen } from '@testing-library/react-native';
import type { Reservation } from '@/domain/room/reservations/types';
import { colors } from '@/ui/tokens';
import { AgendaRow } from './AgendaRow';

it.each([
  [-5, 'ahora', colors.warning],
  [-30, 'hace 30 min', colors.textFaint],
])(
  'a party expected %i minutes from now stands there as "%s", marked while it is due',
  (minutes, when, color) => {
    // Full minutes keep the seconds of the clock out of the start time.
    const thisMinute = Math.floor(Date.now() / 60_000);
    const startAt = new Date((thisMinute + minutes) * 60_000).toISOString();
    // Has just the fields the row reads.
    const party = {
      customerName: 'Ana',
      partySize: 2,
      status: 'CONFIRMED',
      startAt,
    } as Reservation;
    const row = { timeZone: 'America/Santiago', showHairline: false, onPress: jest.fn() };
    render(<AgendaRow {...row} reservation={party} />);
    expect(screen.getByText(when)).toHaveStyle({ color });
  },
);
