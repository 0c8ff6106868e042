/*
 * Checks which characteristic a ticket is written to. Each case maps services to their
 * characteristics; the fake client answers from that map, and the order of its keys is the order
 * in which the device lists its services.
 */
import type { BluetoothCharacteristic } from '@/platform/bluetooth/types';
import { findWriteTarget } from './findWriteTarget';

const option = (uuid: string, ways: 'both' | 'response' | 'none'): BluetoothCharacteristic => ({
  uuid,
  isWritableWithResponse: ways !== 'none',
  isWritableWithoutResponse: ways === 'both',
});

/**
 * In capitals, unlike the known list, so the first case also shows that case is ignored when
 * comparing and that the target keeps the device's own spelling.
 */
const [FIRST, FIRST_WRITE] = [
  '000018F0-0000-1000-8000-00805F9B34FB',
  '00002AF1-0000-1000-8000-00805F9B34FB',
];
const [SECOND, SECOND_WRITE] = [
  '0000ff00-0000-1000-8000-00805f9b34fb',
  '0000ff02-0000-1000-8000-00805f9b34fb',
];

// In the first case the better known service is listed last and only takes writes with an answer,
// yet it wins.
it.each([
  [
    'the best known place, even if each write waits for an answer',
    { [SECOND]: [option(SECOND_WRITE, 'both')], [FIRST]: [option(FIRST_WRITE, 'response')] },
    { service: FIRST, characteristic: FIRST_WRITE, withResponse: true },
  ],
  [
    'a place of its own where the known one takes nothing',
    { [FIRST]: [option(FIRST_WRITE, 'none')], own: [option('a', 'response'), option('b', 'both')] },
    { service: 'own', characteristic: 'b', withResponse: false },
  ],
  [
    'the first service that takes anything',
    { own: [option('a', 'response')], other: [option('b', 'both')] },
    { service: 'own', characteristic: 'a', withResponse: true },
  ],
  ['nothing in a device that only reports', { own: [option('a', 'none')] }, null],
])('writes to %s', async (_case, services: Record<string, BluetoothCharacteristic[]>, target) => {
  const client = {
    characteristics: async (_id: string, service: string) => services[service] ?? [],
  };
  expect(await findWriteTarget(client, 'printer', Object.keys(services))).toEqual(target);
});
