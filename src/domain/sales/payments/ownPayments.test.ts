/*
 * Checks that the device's notes on its own payments survive a restart, stay limited in number and
 * drop values of the wrong type.
 */
import { writeBehindStorage } from '@/core/device/writeBehindStorage';
import { keyValueStore } from '@/platform/keyValueStore';
import { noteOwnPayment, offlineIdOf, useOwnPayments } from './ownPayments';

const KEY = 'kova-own-payments';

/** The app starts anew with what the device holds. */
async function restart(record: string | null) {
  useOwnPayments.setState({ offlineIds: {} });
  // The emptied state is written out first, or its late write could replace the record set next.
  await writeBehindStorage.writeNow();
  await keyValueStore.setItem(KEY, record ?? '');
  await useOwnPayments.persist.rehydrate();
}

it('a payment is known again after a restart, until many others have followed it', async () => {
  // These are 101 payments, one too many: P0 is forgotten and P1 stays.
  for (let sale = 0; sale <= 100; sale++) noteOwnPayment(`P${sale}`, `sale ${sale}`);
  await writeBehindStorage.writeNow();
  await restart(await keyValueStore.getItem(KEY));
  const known = [0, 1, 100].map((sale) => offlineIdOf(`P${sale}`));
  expect(known).toEqual([undefined, 'sale 1', 'sale 100']);

  await restart('{"state":{"offlineIds":{"P1":7}},"version":0}');
  expect(offlineIdOf('P1')).toBeUndefined();
});
