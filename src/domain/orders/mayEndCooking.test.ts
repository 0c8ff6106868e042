import '@/core/device/writeBehindStorage';
import { setLineStatus } from '#demo/flows/kitchenLines';
import { moveOrder } from '#demo/flows/orderBook';
import type { Order } from '#demo/records/sales';
import { productId, variantId } from '#demo/seed/catalog';
import { startTestShift } from '#tests/startTestShift';
import { apiClient } from '@/core/api/apiClient';
import { queryClient } from '@/core/cache/queryClient';
import { setPermissionEnforcement } from '@/core/permissions/grants';
import { unfinishedOnScreens } from '@/domain/kitchen/screens/unfinishedOnScreens';
import { showDialog } from '@/ui/dialog/showDialog';
import { mayEndCooking } from './mayEndCooking';
import { fetchOrderById } from './ordersApi';
import { setUnfinishedDishes } from './unfinishedDishes';

jest.mock('@/ui/dialog/showDialog', () => ({ showDialog: jest.fn(async () => false) }));
jest.spyOn(console, 'error').mockReturnValue();

type Shift = Awaited<ReturnType<typeof startTestShift>>;

const WAITER = 'garzon@boldo.test';
const OWNER = 'duena@boldo.test';
const AN_HOUR_AGO = new Date(Date.now() - 3_600_000).toISOString();

const ADDED = /^Se agregó 1× Cazuela de vacuno\. /;
const COOKING = /^En cocina falta terminar 1× Cazuela de vacuno\. /;

beforeAll(() => {
  setPermissionEnforcement(true);
  setUnfinishedDishes(unfinishedOnScreens);
});
afterAll(() => setPermissionEnforcement(false));

const everything = ({ items }: Order) => new Set(items.map(({ id }) => id));

it.each<
  [string, who: string, question: RegExp | null, change: (shift: Shift, order: Order) => unknown]
>([
  ['as the screens show it', OWNER, COOKING, () => {}],
  ['as far as a waiter can tell', WAITER, ADDED, () => {}],
  [
    'also when the order has changed in another way since',
    WAITER,
    ADDED,
    (_shift, order) => {
      order.updatedAt = new Date(Date.now() + 60_000).toISOString();
    },
  ],
  [
    'unless the order became ready later',
    WAITER,
    null,
    async ({ demo }, order) => {
      order.status = 'PREPARING';
      await fetchOrderById(order.id);
      moveOrder(demo, order, 'READY');
    },
  ],
  [
    'also while a screen can not be read',
    OWNER,
    ADDED,
    ({ demo }) => {
      demo.switches.add({ path: 'kds-screens/*/board', answer: { status: 500 }, times: 9 });
    },
  ],
  [
    'unless a cook has finished it',
    OWNER,
    null,
    ({ demo }, { items }) => {
      for (const { id } of items) setLineStatus(demo, id, 'READY');
    },
  ],
  ['unless nobody uses the screens', OWNER, null, ({ demo }) => demo.state.kitchenLines.clear()],
  ['unless there are none', WAITER, null, ({ setBranch }) => setBranch({ kdsEnabled: false })],
])(
  'asks whoever delivers or completes about the dish that they added: %s',
  async (_when, who, question, change) => {
    const shift = await startTestShift(who);
    const order = [...shift.demo.state.orders.values()].find(({ status }) => status === 'READY');
    if (!order) throw new Error('The lunch has no order that is ready.');
    for (const ordered of [order, ...order.items]) ordered.createdAt = AN_HOUR_AGO;
    const name = 'Cazuela de vacuno';
    const dish = { productId: productId(name), variantId: variantId(name), quantity: 1 };
    await apiClient.post(`pos-orders/${order.id}/modify`, {
      json: { addItems: [{ ...dish, unitPrice: '1' }] },
    });
    await change(shift, order);

    for (const action of ['deliver', 'complete']) {
      jest.mocked(showDialog).mockClear();
      const mayEnd = await mayEndCooking(queryClient, order, action, everything(order));
      expect(mayEnd).toBe(question === null);
      expect(jest.mocked(showDialog).mock.calls).toEqual(
        question ? [[expect.objectContaining({ message: expect.stringMatching(question) })]] : [],
      );
    }
    await shift.end();
  },
);
