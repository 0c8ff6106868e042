/*
 * Serves and edits the look of a branch's web menu together with three ordering settings that live
 * on the branch itself. Clients see both as one flat object; an edit splits it again, writing the
 * three into the branch settings and the rest into a separate store record. That record is created
 * with defaults the first time it is needed, even by a read. The three settings are the very ones
 * other flows consult, so an edit here also changes how orders are handled.
 */
import { z } from 'zod';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import type { Flow, Service } from '../engine/service';
import { type Branch, put } from '../state';
import { branchInPath } from './branches';

const text = z.string().nullable();
/**
 * Takes a hash and exactly six hex digits in either case: #1A2b3C passes, #fff does not. Null
 * clears the colour.
 */
const color = z
  .string()
  .regex(/^#[\da-f]{6}$/i)
  .nullable();

/** What the web store of a branch shares with its settings. */
const settings = z
  .strictObject({
    acceptsOnlineOrders: z.boolean(),
    onlineOrderConfirmMode: z.enum(['MANUAL_CASHIER', 'MANUAL_MANAGER', 'AUTO']),
    customerWhatsappNumber: text,
  })
  .partial();

const changes = settings.extend(
  z
    .strictObject({
      menuPrimaryColor: color,
      menuSecondaryColor: color,
      menuAccentColor: color,
      menuBackgroundColor: color,
      menuTextColor: color,
      menuFontFamily: text,
      menuLayoutStyle: z.enum(['GRID', 'LIST', 'MAGAZINE']),
      menuShowImages: z.boolean(),
      menuShowDescriptions: z.boolean(),
      menuShowPrices: z.boolean(),
      menuShowBranchInfo: z.boolean(),
      menuLogoUrl: text,
      menuHeroImageUrl: text,
      menuBannerText: text,
    })
    .partial().shape,
);

/**
 * The record takes the id of its branch as its own, which is how the lookup finds it again and why
 * a branch has no more than one.
 */
const storeOf = ({ state }: Service, { id, tenantId }: Branch) =>
  state.branchStores.get(id) ??
  put(state.branchStores, {
    id,
    tenantId,
    menuPrimaryColor: null,
    menuSecondaryColor: null,
    menuAccentColor: null,
    menuBackgroundColor: null,
    menuTextColor: null,
    menuFontFamily: null,
    menuLayoutStyle: 'GRID',
    menuShowImages: true,
    menuShowDescriptions: true,
    menuShowPrices: true,
    menuShowBranchInfo: true,
    menuLogoUrl: null,
    menuHeroImageUrl: null,
    menuBannerText: null,
  });

function view(service: Service, branch: Branch) {
  // Whatever is not taken out here is sent to the client, so a field added to the record for
  // internal use must be named here too.
  const { id, tenantId, ...menu } = storeOf(service, branch);
  const { acceptsOnlineOrders, onlineOrderConfirmMode, customerWhatsappNumber } = branch.settings;
  return { acceptsOnlineOrders, onlineOrderConfirmMode, customerWhatsappNumber, ...menu };
}

export const branchStores: Flow = (api, service) => {
  api.get('/branches/:id/online-config', (c) => c.json(view(service, branchInPath(service, c))));

  api.patch('/branches/:id/online-config', async (c) => {
    const branch = branchInPath(service, c);
    // Without rights, branchInPath checks only that the branch belongs to the business, which is
    // enough for reading. Writing asks for the right at the branch of the path, not at the one the
    // caller works in.
    need({ ...c.get('caller'), branchId: branch.id }, 'ONLINE_STORE_MANAGE');
    const { acceptsOnlineOrders, onlineOrderConfirmMode, customerWhatsappNumber, ...menu } =
      await readBody(c, changes);
    const shared = { acceptsOnlineOrders, onlineOrderConfirmMode, customerWhatsappNumber };
    // A setting absent from the body is undefined in shared, and Object.assign would copy that
    // over the stored value. Null and false are kept, so a body with only a null
    // customerWhatsappNumber clears the number and leaves the other two alone.
    const given = Object.entries(shared).filter(([, value]) => value !== undefined);
    Object.assign(branch.settings, Object.fromEntries(given));
    Object.assign(storeOf(service, branch), menu);
    return c.json(view(service, branch));
  });
};
