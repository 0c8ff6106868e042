/*
 * Checks the order in which a name is chosen: the dictionary's label, then the server's
 * description, then the bare key.
 */
import { permissionLabel } from './permissionDictionary';

test.each([
  [{ key: 'POS_REFUND', description: 'Refund an order' }, 'Hacer reembolsos'],
  [{ key: 'POS_TELEPORT', description: 'Teletransportar' }, 'Teletransportar'],
  [{ key: 'POS_TELEPORT', description: '' }, 'POS_TELEPORT'],
])('%j is called "%s"', (permission, label) => {
  expect(permissionLabel(permission)).toBe(label);
});
