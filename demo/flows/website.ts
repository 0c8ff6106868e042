/*
 * Serves a business its website settings and lets it change, publish and unpublish them. Each
 * route checks a permission first, then takes the caller's record through websiteOf, which makes
 * one where there is none yet, and answers with view. Changes are written into the record itself,
 * while view builds a new object that leaves out some fields and adds derived ones.
 */
import { z } from 'zod';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { Refusal } from '../engine/refusal';
import type { Flow, Request, Service } from '../engine/service';
import type { Website } from '../records/website';
import { newWebsite } from '../seed/websites';
import { put, rowsOf, type State } from '../state';

const text = z.string().nullable();
/**
 * Null, or # and six hex digits in either case: #1A2b3C passes, #fff doesn't.
 */
const color = z
  .string()
  .regex(/^#[\da-f]{6}$/i)
  .nullable();

/**
 * An unknown key is refused, and a key left out keeps its stored value. Null is a value like the
 * others and clears a text or a color.
 */
const changes = z
  .strictObject({
    businessName: text,
    templateId: text,
    menuTitle: text,
    welcomeText: text,
    footerText: text,
    logoUrl: text,
    heroImageUrl: text,
    faviconUrl: text,
    whatsappNumber: text,
    instagramHandle: text,
    facebookUrl: text,
    googleMapsUrl: text,
    domainOrSubdomain: text,
    metaTitle: text,
    metaDescription: text,
    customCssSnippet: text,
    externalSiteUrl: text,
    primaryColor: color,
    secondaryColor: color,
    accentColor: color,
    onlineOrdersEnabled: z.boolean(),
    qrMenuEnabled: z.boolean(),
    showPrices: z.boolean(),
    showDescriptions: z.boolean(),
    showImages: z.boolean(),
    externalSiteEnabled: z.boolean(),
    seoEnabled: z.boolean(),
    presetId: text,
    themeTokens: z.record(z.string(), z.unknown()),
  })
  .partial();

/** Printed QR codes hold the subdomain, which must not change once it is on one of them. */
function view(state: State, { id, tenantId, domainStatus, ...website }: Website) {
  // Only deletion takes a point out of the count, so with a subdomain set, one point left is
  // enough to lock it.
  const qrPointsDeployed = rowsOf(state.qrPoints, tenantId).filter(
    ({ deletedAt }) => !deletedAt,
  ).length;
  return {
    ...website,
    qrPointsDeployed,
    slugLocked: Boolean(website.domainOrSubdomain) && qrPointsDeployed > 0,
  };
}

export const websiteOf = ({ state }: Service, tenantId: string): Website =>
  state.websites.get(tenantId) ?? put(state.websites, newWebsite(tenantId));

export const website: Flow = (api, service) => {
  const own = (c: Request) => websiteOf(service, c.get('caller').tenant.id);

  api.get('/tenant-website-config', (c) => {
    need(c.get('caller'), 'WEBSITE_VIEW');
    return c.json(view(service.state, own(c)));
  });

  api.patch('/tenant-website-config', async (c) => {
    need(c.get('caller'), 'WEBSITE_EDIT');
    const site = own(c);
    const body = await readBody(c, changes);
    // Without the key, the current subdomain stands in and the lock doesn't matter; an explicit
    // null stays null and counts as a change.
    const { domainOrSubdomain: wanted = site.domainOrSubdomain } = body;
    const isLocked = view(service.state, site).slugLocked;
    if (isLocked && wanted !== site.domainOrSubdomain) {
      throw new Refusal(409, 'WEBSITE_SLUG_LOCKED', 'Hay códigos QR con el subdominio actual.');
    }
    // The site itself is skipped, so it may send its own subdomain again. Null is never taken, as
    // many sites can be without one.
    const isTaken = [...service.state.websites.values()].some(
      (other) => other !== site && wanted !== null && other.domainOrSubdomain === wanted,
    );
    if (isTaken) throw new Refusal(409, null, 'El subdominio es de otro negocio.');
    // Nothing is awaited after the body is read, so no other request can take the subdomain
    // between the check and this write.
    return c.json(view(service.state, Object.assign(site, body)));
  });

  for (const [action, status] of [
    ['publish', 'PUBLISHED'],
    ['unpublish', 'DISABLED'],
  ] as const) {
    api.post(`/tenant-website-config/${action}`, (c) => {
      need(c.get('caller'), 'WEBSITE_PUBLISH');
      return c.json(view(service.state, Object.assign(own(c), { status })));
    });
  }
};
