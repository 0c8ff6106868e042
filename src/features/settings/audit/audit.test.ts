/*
 * Checks how audit records are put into words and how secrets in their metadata are hidden. The
 * cases matter most where names look alike, since a loose match would mislabel an action or mask a
 * harmless field.
 */
import { auditActionLabel } from './auditActionLabel';
import { fmtDate, formatEntityRef, formatUser } from './auditLog';
import { maskSecrets } from './maskSecrets';

// The longer known name wins, so BRANCH_SETTINGS isn't read as BRANCH, and USERNAME isn't taken
// for USER. Unknown parts stay as readable words, and a missing action still gets a label.
it.each([
  ['BRANCH_CREATE', 'Sucursal se creó'],
  ['BRANCH_SETTINGS_UPDATE', 'Ajustes de sucursal se modificó'],
  ['CATEGORY_IMAGE_UPLOAD', 'Imagen de categoría se subió'],
  ['POS_ORDER_VOID', 'Pedido se anuló'],
  ['PRODUCT_PRICE_UPDATE', 'Producto · Price se modificó'],
  ['USER_LOGIN', 'Usuario · Login'],
  ['USER_DEACTIVATE', 'Usuario se desactivó'],
  ['LOYALTY_REWARD_CLAIM', 'Fidelización · Reward se consumió'],
  ['USERNAME_UPDATE', 'Username se modificó'],
  ['BUNDLE_ITEM_GROUP', 'Grupo de combo'],
  ['REFUND_ISSUED', 'Refund issued'],
  ['branch_delete', 'Sucursal se eliminó'],
  ['user.login', 'user.login'],
  ['USER.LOGIN', 'User.login'],
  ['', 'Acción'],
  [null, 'Acción'],
])('tells people what %s is', (action, label) => {
  expect(auditActionLabel(action)).toBe(label);
});

it('names who did it to what, and when', () => {
  const record = { entity: 'branch', entityId: '4fc44e1f-67f5-57b9-ae2a-549ddc7b9f09' };
  expect(formatEntityRef(record)).toBe('branch · 4fc44e1f');
  expect(formatUser({ userName: null, userEmail: 'duena@boldo.test' })).toBe('duena@boldo.test');
  expect(formatUser({ userName: null, userEmail: null })).toBe('—');
  // The date is built from local parts, where month 0 is January, so the expected text holds in
  // any time zone.
  expect(fmtDate(new Date(2026, 0, 5, 9, 3, 7).toISOString())).toBe('05-01-2026, 09:03:07');
});

it('hides what opens a door, wherever it lies, and nothing else', () => {
  // These names contain "pin" or "token" but must stay as they are: "pin" is inside shippingCost,
  // and requireManagerPin is just a yes or no.
  const plain = { shippingCost: '3000.00', requireManagerPin: false, tokenized: 2 };
  expect(
    maskSecrets({
      body: JSON.stringify({ posPin: '2468', name: 'Camila' }),
      users: [{ password: 'Boldo2026', new_password: null, refreshToken: 'abc' }],
      key: {
        plaintextKey: 'kv_live_sk_1',
        clientSecret: { value: 1 },
        apiKey: 'a1',
        apiKeyId: 'k1',
      },
      cutOff: '{"pin":"2468","reas',
      plain,
      note: '[sin motivo',
    }),
  ).toEqual({
    body: { posPin: '••••', name: 'Camila' },
    users: [{ password: '••••', new_password: null, refreshToken: '••••' }],
    key: { plaintextKey: '••••', clientSecret: '••••', apiKey: '••••', apiKeyId: 'k1' },
    cutOff: '••••',
    plain,
    note: '[sin motivo',
  });
});
