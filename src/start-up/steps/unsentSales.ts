import { addToast, dismissNotice } from '@/core/notices/addToast';
import { useCurrentUserStore } from '@/core/session/currentUserStore';
import {
  countUnsentSales,
  unsentSalesText,
} from '@/domain/sales/offline-queue/storage/unsentSales';
import { whenUserStoreHydrated } from '../session/whenUserStoreHydrated';

let notice = '';

/** Without it, a device could lie in a drawer for weeks with the only record of what was sold on it. */
async function tellOfUnsentSales() {
  const count = await countUnsentSales();
  if (count === 0 || useCurrentUserStore.getState().user) return;
  notice = addToast({
    title: unsentSalesText(count),
    description:
      'Lo vendido está solo en este equipo, y sube cuando entre quien lo cobró o un encargado.',
    color: 'warning',
    timeout: 0,
    dedupeKey: 'unsent sales',
  });
}

useCurrentUserStore.subscribe(({ user }, { user: before }) => {
  if (user) dismissNotice(notice);
  else if (before) void tellOfUnsentSales();
});
void whenUserStoreHydrated().then(tellOfUnsentSales);
