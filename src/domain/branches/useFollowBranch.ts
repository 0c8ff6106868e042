import { focusManager, onlineManager, type QueryKey, useQueryClient } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useRef } from 'react';
import { refreshAccessToken } from '@/core/api/apiClient';
import { catchUp } from '@/core/cache/catchUp';
import {
  availabilityKeys,
  branchKeys,
  onlineConfigKeys,
  openingCountKeys,
  paymentMethodKeys,
  reservationKeys,
  rKeys,
  sessionKeys,
  taxRateKeys,
} from '@/core/cache/queryKeys';
import { useCan } from '@/core/permissions/grants';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { useCurrentBranchId, useCurrentUserStore } from '@/core/session/currentUserStore';
import type { TaxMode } from '@/core/session/types';
import { useBranchSettings } from './branchQueries';
import { tenantSettingsQuery } from './business-settings/tenantSettingsQueries';
import { rateInForce } from './tax-rates/rateInForce';
import { useTaxRates } from './tax-rates/taxRateQueries';
import type { BranchSettings } from './types';
import { useTellOfDeletion } from './useTellOfDeletion';

/** What is set elsewhere is in force here within a minute, also on a slow line. */
const READ_EVERY_MS = 45_000;

/** What the server answers in another way once one of these settings has changed. */
const ANSWERED_BY: readonly (readonly [keyof BranchSettings, QueryKey])[] = [
  ['allowMultipleOpenSessions', sessionKeys.all],
  ['cashCloseMode', sessionKeys.all],
  ['inventoryBlockOnInsufficient', availabilityKeys.all],
  ['requireOpeningCountForSession', openingCountKeys.all],
  ['requireManagerPinToSkipOpeningCount', openingCountKeys.all],
  ['reservationsEnabled', reservationKeys.all],
  ['acceptsOnlineOrders', onlineConfigKeys.all],
  ['onlineOrderConfirmMode', onlineConfigKeys.all],
  ['customerWhatsappNumber', onlineConfigKeys.all],
  ['businessDayStartHour', rKeys.all],
];

/** Nothing tells a device of new settings, and a till stays open all day. */
export function useFollowBranch() {
  const client = useQueryClient();
  const branchId = useCurrentBranchId();
  const { data: settings, dataUpdatedAt } = useBranchSettings(branchId);
  const taxMode = settings?.taxMode;
  const maySeeRates = useCan(PERMISSIONS.CATALOG_VIEW);
  const { data: rates, dataUpdatedAt: ratesReadAt } = useTaxRates(Boolean(branchId) && maySeeRates);
  const usualRate = rates && Number(rateInForce(rates)?.percentage ?? 0);

  const readAgain = useEffectEvent(() => {
    if (!branchId || !focusManager.isFocused() || !onlineManager.isOnline()) return;
    catchUp(client, branchKeys.settings(branchId));
    catchUp(client, paymentMethodKeys.all);
    catchUp(client, taxRateKeys.all);
    catchUp(client, tenantSettingsQuery.queryKey);
  });
  useEffect(() => {
    const timer = setInterval(() => readAgain(), READ_EVERY_MS);
    const stopFocus = focusManager.subscribe(() => readAgain());
    return () => {
      clearInterval(timer);
      stopFocus();
    };
  }, []);

  const before = useRef<{ branchId: string; settings: BranchSettings }>(null);
  useEffect(() => {
    if (!branchId || !settings) return;
    const known = before.current?.branchId === branchId ? before.current.settings : settings;
    before.current = { branchId, settings };
    for (const [key, family] of ANSWERED_BY) {
      if (known[key] !== settings[key]) catchUp(client, family);
    }
  }, [client, branchId, settings]);

  // With every reading: the line may have been down when the mode changed.
  useEffect(() => {
    if (branchId && taxMode && dataUpdatedAt) takeTaxMode(branchId, taxMode);
  }, [branchId, taxMode, dataUpdatedAt]);
  useEffect(() => {
    if (usualRate !== undefined && ratesReadAt) takeTaxRate(usualRate);
  }, [usualRate, ratesReadAt]);

  useTellOfDeletion(branchId);
}

/** Totals are computed with the mode and the rate that came with the session's tokens. */
function takeTaxMode(branchId: string, taxMode: TaxMode) {
  const session = useCurrentUserStore.getState();
  const inForce = session.branchTaxModes[branchId] ?? session.taxMode;
  void askForSession(`mode of ${branchId}`, taxMode, inForce);
}

function takeTaxRate(percentage: number) {
  const { user, taxRate } = useCurrentUserStore.getState();
  void askForSession(`rate of ${user?.tenantId}`, percentage, taxRate);
}

/** What the session was last renewed for. */
const renewedFor = new Map<string, unknown>();

/** A session that differs from the settings for good must not be renewed with each reading, all day. */
async function askForSession<Value>(name: string, wanted: Value, inForce: Value) {
  if (wanted === inForce) renewedFor.delete(name);
  else if (renewedFor.get(name) !== wanted) {
    const { status } = await refreshAccessToken();
    if (status === 'refreshed') renewedFor.set(name, wanted);
  }
}
