/*
 * Follows the notice about unsent sales through sign-ins and sign-outs, with a fake queue and a
 * fake toast adapter that keeps the titles on show.
 */
import '@/core/device/writeBehindStorage';
import { setToastAdapter } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import type { User } from '@/core/session/types';
import type { QueuedSale } from '@/domain/sales/offline-queue/storage/queuedSale';
import { setSyncStore } from '@/domain/sales/offline-queue/storage/syncStore';

it('tells whoever has the device, and is not signed in, of sales that only it knows', async () => {
  const shown = new Set<string>();
  setToastAdapter({
    add({ title }) {
      shown.add(title);
      // The title doubles as the id, so dismissing a notice strikes its title from the set.
      return title;
    },
    dismiss: (id) => void shown.delete(id),
  });
  let waiting = [{}, {}] as QueuedSale[];
  setSyncStore({
    all: async () => waiting,
    find: async () => null,
    enqueue: async () => {},
    change: async () => null,
  });
  const settle = () => new Promise((done) => setTimeout(done, 10));
  const { setUser, clearUser } = useCurrentUserStore.getState();

  // Imported only now, because the module counts the sales by itself on import and needs both
  // fakes in place.
  await import('./unsentSales');
  await settle();
  expect([...shown]).toEqual(['Hay 2 ventas sin subir']);
  setUser({ id: 'cashier' } as User, {});
  await settle();
  expect([...shown]).toEqual([]);
  // The count is taken anew at each sign-out, so the notice goes from two sales to one.
  waiting = waiting.slice(1);
  clearUser();
  await settle();
  expect([...shown]).toEqual(['Hay 1 venta sin subir']);
  setUser({ id: 'cashier' } as User, {});
  // With nothing left to send, signing out brings no notice.
  waiting = [];
  clearUser();
  await settle();
  expect([...shown]).toEqual([]);
});
