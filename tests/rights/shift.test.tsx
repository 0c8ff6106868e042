/*
 * Gives testRights what a shift works with: the room, reservations, tills and staff pages. The
 * tables and reservations are named as in the seed, so nothing is read from the state. Steps lead
 * up to an action and stop there; what is on offer then is read, not pressed.
 */
import './OnePage';
import { reservationId } from '#demo/seed/reservations';
import { testRights } from './testRights';

// The comma in /^Mesa 2,/ keeps out a name such as "Mesa 21,". For the closing, 1000 is written
// into the field for counted cash, and the sheet is read with that amount in it.
testRights(() => [
  {
    name: 'Room',
    path: '/pos-tables',
    sheets: [
      { name: 'free table', steps: [/^Mesa 3,/] },
      { name: 'taken table', steps: [/^Mesa 2,/] },
      { name: 'calls', steps: [/^Llamadas pendientes/] },
      { name: 'deleted tables', steps: ['Recuperar mesas eliminadas'] },
    ],
  },
  {
    name: 'QR points',
    path: '/pos-qr-points',
    sheets: [{ name: 'of a table', steps: [/^Mesa 2,/] }],
  },
  {
    name: 'Reservations',
    path: '/reservations',
  },
  {
    name: 'Reservation',
    path: `/reservations/${reservationId('Macarena Ortiz')}`,
  },
  {
    name: 'Confirmed reservation',
    path: `/reservations/${reservationId('Familia Quilodrán')}`,
  },
  { name: 'Calendar', path: '/reservations/calendar' },
  { name: 'Free hours', path: '/reservations/availability' },
  {
    name: 'Waitlist',
    path: '/reservations/waitlist',
  },
  {
    name: 'Reservation settings',
    path: '/reservations/settings',
  },
  { name: 'Kitchen set-up', path: '/kds-screens' },
  {
    name: 'Till',
    path: '/pos-session',
    sheets: [
      { name: 'cash movement', steps: ['Salida'] },
      { name: 'closing', steps: ['Cerrar caja', ['Efectivo contado', '1000']] },
    ],
  },
  {
    name: 'All tills',
    path: '/pos-all-sessions',
    sheets: [{ name: 'one of them', steps: [/^Caja de /], isPart: true }],
  },
  { name: 'Cash movements', path: '/pos-cash-movements' },
  {
    name: 'Shifts',
    path: '/team/shifts',
  },
  { name: 'Activity', path: '/activity' },
  {
    name: 'Home',
    path: '/home',
  },
]);
