/*
 * Reads and changes the settings that a whole business shares, and answers both requests with the
 * same view. That view joins the stored receipt and QR sheet settings with a fixed currency, the
 * tenant's time zone and the default tax rate.
 */
import { z } from 'zod';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import type { Flow } from '../engine/service';
import { put, type State, type Tenant, type TenantSettings } from '../state';
import { defaultTaxRate } from './defaultTaxRate';

/**
 * A key left out stays as it was, while null clears a receipt text.
 */
const changes = z
  .strictObject({
    receiptHeader: z.string().nullable(),
    receiptFooter: z.string().nullable(),
    receiptLogoUrl: z.string().nullable(),
    qrSheetLayout: z.unknown(),
  })
  .partial();

/**
 * Creates the row on first use, even for a read.
 */
const settingsOf = (state: State, { id }: Tenant): TenantSettings =>
  state.tenantSettings.get(id) ??
  put(state.tenantSettings, {
    id,
    receiptHeader: null,
    receiptFooter: null,
    receiptLogoUrl: null,
    qrSheetLayout: null,
  });

function settingsView(state: State, tenant: Tenant) {
  const { id, ...settings } = settingsOf(state, tenant);
  // The rate is text with two decimals: 19 gives "19.00", and no default rate gives "0.00".
  return {
    ...settings,
    currency: 'CLP',
    timezone: tenant.timeZone,
    defaultTaxRate: (defaultTaxRate(state, tenant.id) ?? 0).toFixed(2),
  };
}

/** What holds for the whole business. */
export const tenantSettings: Flow = (api, service) => {
  api.get('/tenant-settings', (c) => c.json(settingsView(service.state, c.get('caller').tenant)));

  api.patch('/tenant-settings', async (c) => {
    const { tenant } = c.get('caller');
    need(c.get('caller'), PERMISSIONS.SETTINGS_GENERAL_EDIT);
    // Nothing is assigned until the body has passed, so a refused one leaves the settings
    // unchanged.
    Object.assign(settingsOf(service.state, tenant), await readBody(c, changes));
    return c.json(settingsView(service.state, tenant));
  });
};
