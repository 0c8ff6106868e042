/*
 * Seeds the restaurant's customers from short rows, ranging from full details to an email alone.
 * The email also makes the id, so it has to be unique in the list.
 */
import { idOf } from '../engine/ids';
import { put, type State } from '../state';
import { RESTAURANT } from './businesses';

export const customerId = (email: string): string => idOf(`customer ${email}`);

const CUSTOMERS: [
  email: string,
  firstName?: string,
  lastName?: string,
  phone?: string,
  rut?: string,
][] = [
  ['sofia.henriquez@correo.test', 'Sofía', 'Henríquez', '+56 9 8123 4501', '17.345.678-9'],
  ['diego.carrasco@correo.test', 'Diego', 'Carrasco', '+56 9 8123 4502'],
  ['oficina@aliwen.test'],
  [
    'maria.fernanda@correo.test',
    'María Fernanda de los Ángeles',
    'Valdivieso Undurraga Larraín',
    '+56 9 8123 4503',
  ],
  ['tomas.lagos@correo.test', 'Tomás', 'Lagos'],
];

export function addCustomers(state: State): void {
  // The defaults turn what a row leaves out into null: the row with only an email gets four nulls.
  for (const [email, firstName = null, lastName = null, phone = null, rut = null] of CUSTOMERS) {
    put(state.customers, {
      id: customerId(email),
      tenantId: RESTAURANT,
      email,
      firstName,
      lastName,
      phone,
      rut,
    });
  }
}
