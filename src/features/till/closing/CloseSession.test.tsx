import '@/core/device/writeBehindStorage';
import { render, screen } from '@testing-library/react-native';
import { BRANCHES } from '#demo/seed/businesses';
import { SAMPLE_TILL } from '#demo/seed/tills';
import { PhoneFrame } from '#tests/PhoneFrame';
import { startTestShift } from '#tests/startTestShift';
import { KeyValueSyncStore } from '@/domain/sales/offline-queue/keyValueSyncStore';
import { enqueueOfflineSale } from '@/domain/sales/offline-queue/saleWrites';
import { setSyncStore } from '@/domain/sales/offline-queue/syncStore';
import { useSessionStore } from '@/domain/till/sessionStore';
import type { PosSession } from '@/domain/till/types';
import { CloseSession } from './CloseSession';

let shift: Awaited<ReturnType<typeof startTestShift>>;
beforeEach(async () => {
  shift = await startTestShift();
});
afterEach(() => shift.end());

it('says that the drawer holds the money of sales that the server has not got', async () => {
  const store = new KeyValueSyncStore();
  setSyncStore(store);
  await enqueueOfflineSale(store, {
    createDto: {
      sessionId: SAMPLE_TILL,
      waiterId: 'ana',
      channel: 'POS',
      diningMode: 'DINE_IN',
      offlineId: 'lunch',
      items: [],
    },
    offlineId: 'lunch',
    discount: null,
    paymentMethodId: 'cash',
    amount: 9850,
  });
  const till = { id: SAMPLE_TILL, locationId: BRANCHES.center } as PosSession;
  useSessionStore.setState({ activeSession: till });
  render(
    <shift.wrapper>
      <PhoneFrame>
        <CloseSession session={till} onClose={() => {}} />
      </PhoneFrame>
    </shift.wrapper>,
  );
  expect(await screen.findByText('1 venta sin subir')).toBeVisible();
});
