/*
 * Puts two cart lines of one product through tellOfNewNames, then checks the toast that an adapter
 * collects and whether the cached product lists were marked stale. A null title means that the
 * name counts as unchanged, so neither may happen.
 */
import { productNamed } from '#tests/productNamed';
import { queryClient } from '@/core/cache/queryClient';
import { productKeys } from '@/core/cache/queryKeys';
import { type AddToastOptions, setToastAdapter } from '@/core/notices/addToast';
import type { PosOrderItem } from '@/domain/orders/types';
import { productLine } from './productLine';
import { tellOfNewNames } from './tellOfNewNames';

// The variant may be missing from the booked name: «Café (Grande)» passes as «CAFE» and as «Café
// Grande».
test.each([
  ['Café', null, 'Café', null],
  ['Café', 'Grande', 'CAFE', null],
  ['Café', 'Grande', 'Café Grande', null],
  ['Café', 'Grande (500 cc)', 'Café', null],
  ['Pan (chico)', null, 'Pan (chico)', null],
  ['Charquicán', null, 'Porotos', '«Charquicán» se guardó como «Porotos»'],
  ['Jugo', 'Chico', 'Batido', '«Jugo (Chico)» se guardó como «Batido»'],
])('%s (%s), which the order calls %s, is told as: %s', (name, size, booked, title) => {
  const notices: AddToastOptions[] = [];
  setToastAdapter({ add: (notice) => String(notices.push(notice)) });
  // Without this entry there would be no query state to read isInvalidated from.
  queryClient.setQueryData(productKeys.lists(), []);
  const product = productNamed(name);
  const variant = size ? { id: size, name: size } : undefined;
  const line = { ...productLine(product, { unitPrice: '1000.00', variant }), localId: 'a' };
  const item = { productId: product.id, productNameSnapshot: booked } as PosOrderItem;
  // Both lines yield the same text, which the title may hold only once.
  tellOfNewNames([line, { ...line, localId: 'b' }], [item, item]);
  expect(notices.map((notice) => notice.title)).toEqual(title ? [title] : []);
  // The next guest has to read the new name on the till.
  expect(queryClient.getQueryState(productKeys.lists())?.isInvalidated).toBe(title !== null);
});
