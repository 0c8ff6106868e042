/*
 * Keeps the online-orders form of a branch together with its online payment channels, and saves
 * the two in one go. What the user alters lies on top of the query results, as changes for the
 * settings and as choices for the channels, until write() takes fresh readings of both and sends
 * them. The settings go first, then one payment method after another. People who may not manage
 * the online store have nothing to save here, and save lets them go on.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { useRecordForm } from '@/core/forms/useRecordForm';
import { useCanAt } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import {
  type OnlineStoreConfig,
  readOnlineStoreConfig,
  useOnlineStoreConfig,
  useUpdateOnlineStoreConfig,
} from '@/domain/online-store/branch-store/onlineConfigQueries';
import {
  readBranchPaymentMethods,
  useBranchPaymentMethods,
  useCreateBranchPaymentMethod,
  useUpdateBranchPaymentMethod,
} from '@/domain/sales/payments/methods/branchMethodQueries';
import { usePosPaymentMethods } from '@/domain/sales/payments/methods/paymentMethodQueries';
import { useStepWrites } from '../useStepWrites';
import {
  type ChannelChoices,
  canPayOnline,
  channelKey,
  type OnlineChannel,
  onlineMethodRows,
  planOnlineMethodWrites,
} from './onlineStep';

export type OnlineStepState = ReturnType<typeof useBranchSetupOnlineStep>;

/**
 * Fills the form even before the config has arrived, and write() leans on the same defaults for
 * its fresh reading. Null and undefined fall back alike.
 */
const configFields = (config: OnlineStoreConfig | undefined) => ({
  acceptsOnlineOrders: config?.acceptsOnlineOrders ?? false,
  onlineOrderConfirmMode: config?.onlineOrderConfirmMode ?? 'MANUAL_CASHIER',
  customerWhatsappNumber: config?.customerWhatsappNumber ?? '',
});

export function useBranchSetupOnlineStep(branchId: string) {
  const client = useQueryClient();
  const canManage = useCanAt(branchId, PERMISSIONS.ONLINE_STORE_MANAGE);
  const readId = canManage ? branchId : '';
  const { data: config } = useOnlineStoreConfig(readId);
  const { data: catalogue } = usePosPaymentMethods(canManage, branchId);
  const { data: branchMethods } = useBranchPaymentMethods(readId);
  const updateConfig = useUpdateOnlineStoreConfig(branchId);
  const createMethod = useCreateBranchPaymentMethod(branchId);
  const updateMethod = useUpdateBranchPaymentMethod(branchId);
  const writes = useStepWrites(branchId);

  const { fields, change, changes, reset } = useRecordForm(configFields(config));
  const [choices, setChoices] = useState<ChannelChoices>({});
  // save writes nothing until all three have arrived: the rows of write() would otherwise be built
  // from an empty catalogue.
  const hydrated = Boolean(config && catalogue && branchMethods);
  const whatsapp = fields.customerWhatsappNumber;
  const rows = onlineMethodRows(catalogue ?? [], branchMethods ?? [], choices, whatsapp);

  async function write() {
    // The write starts from these readings, not from the ones on screen, so a field nobody touched
    // goes out with its latest value.
    const [latest, latestMethods] = await Promise.all([
      readOnlineStoreConfig(client, branchId),
      readBranchPaymentMethods(client, branchId),
    ]);
    // The order of the spread counts: if only acceptsOnlineOrders was switched to true, it
    // overrides the stored false, and the mode and the number stay as in latest.
    const config = { ...configFields(latest), ...changes };
    const customerWhatsappNumber = config.customerWhatsappNumber.trim();
    await updateConfig.mutateAsync({ ...config, customerWhatsappNumber });
    // The settings are stored by now, so their changes are dropped here. choices is cleared only
    // at the very end: if a method fails on the way, the choices are still there for another save.
    reset();
    // whatsapp belongs to the render that started the save, so reset() doesn't take it away from
    // this plan.
    const chosen = onlineMethodRows(catalogue ?? [], latestMethods, choices, whatsapp);
    // An entry with an id updates a record the branch has, one without creates it. They go one by
    // one, and the first failure stops the rest.
    for (const { kind, ...method } of planOnlineMethodWrites(chosen, latestMethods)) {
      if ('id' in method) await updateMethod.mutateAsync(method);
      else await createMethod.mutateAsync(method);
    }
    setChoices({});
  }

  return {
    canManage,
    isLoading: canManage && !hydrated,
    hydrated,
    accepts: fields.acceptsOnlineOrders,
    setAccepts: (acceptsOnlineOrders: boolean) => change({ acceptsOnlineOrders }),
    mode: fields.onlineOrderConfirmMode,
    setMode: (onlineOrderConfirmMode: OnlineStoreConfig['onlineOrderConfirmMode']) =>
      change({ onlineOrderConfirmMode }),
    whatsapp,
    setWhatsapp: (customerWhatsappNumber: string) => change({ customerWhatsappNumber }),
    rows,
    // The key joins method and channel, so switching one channel of a method leaves the choice for
    // another alone.
    setChannel: (methodId: string, channel: OnlineChannel, isOn: boolean) =>
      setChoices((before) => ({ ...before, [channelKey(methodId, channel)]: isOn })),
    /** The store would take orders that nobody can pay. */
    sinMetodoOnline: fields.acceptsOnlineOrders && !canPayOnline(rows),
    isSaving: writes.isSaving,
    // True without the permission, false while a reading is missing, and otherwise whatever send
    // answers.
    save: async () => !canManage || (hydrated && writes.send(write)),
  };
}
