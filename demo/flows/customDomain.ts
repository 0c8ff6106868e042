/*
 * Connects a domain of its own to the website of a business. The state lives in three fields of
 * the website row: the domain, its status and whether SSL is ready. Saving a domain sets the
 * status to PENDING, and three further calls move it on one step at a time, in a fixed order. Each
 * answer that has a body is built by view, which derives the DNS records to create from the
 * domain.
 */
import { z } from 'zod';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { Refusal } from '../engine/refusal';
import type { Flow, Request } from '../engine/service';
import type { Website } from '../records/website';
import { websiteOf } from './website';

/**
 * At least two labels of lower-case letters, digits and inner hyphens, the last one of letters
 * only. "mi-tienda.example" passes; a single word, a label that starts with a hyphen, or a text
 * with a scheme or path does not.
 */
const HOST = /^([a-z\d]([a-z\d-]*[a-z\d])?\.)+[a-z]{2,}$/;
const input = z.strictObject({ domain: z.string() });

function view({ customDomain, domainStatus, sslProvisioned }: Website) {
  const isApex = customDomain?.split('.').length === 2;
  return {
    customDomain,
    status: domainStatus,
    sslProvisioned,
    ownershipRecord: customDomain && {
      type: 'TXT',
      name: `_kova-verify.${customDomain}`,
      value: 'kova-verify=8f3d2c71a9',
    },
    cnameRecord: customDomain && {
      type: isApex ? 'A' : 'CNAME',
      name: customDomain,
      value: isApex ? '203.0.113.20' : 'tiendas.kova.example',
    },
    isApex,
    note: isApex ? `Conectá también www.${customDomain}: mucha gente lo escribe así.` : null,
  };
}

/** Nothing is found in the DNS until the setting `dnsRecordsExist` says so. */
export const customDomain: Flow = (api, service) => {
  const own = (c: Request) => websiteOf(service, c.get('caller').tenant.id);

  api.get('/website/custom-domain', (c) => {
    need(c.get('caller'), 'WEBSITE_VIEW');
    return c.json(view(own(c)));
  });

  api.put('/website/custom-domain', async (c) => {
    need(c.get('caller'), 'WEBSITE_EDIT');
    // Lower-cased before the test, because HOST accepts no capitals.
    const domain = (await readBody(c, input)).domain.toLowerCase();
    if (!HOST.test(domain)) {
      throw new Refusal(400, 'CUSTOM_DOMAIN_INVALID', 'Escribí solo el dominio, sin https://.');
    }
    // Each save starts the checks from the beginning, even with the same domain, since an earlier
    // result says nothing about a new one.
    const start = { customDomain: domain, domainStatus: 'PENDING', sslProvisioned: false } as const;
    return c.json(view(Object.assign(own(c), start)));
  });

  api.delete('/website/custom-domain', (c) => {
    need(c.get('caller'), 'WEBSITE_EDIT');
    Object.assign(own(c), { customDomain: null, domainStatus: 'PENDING', sslProvisioned: false });
    return c.body(null, 204);
  });

  // Each row holds the path, the status it needs and the status it leads to. The result of one row
  // is the requirement of the next.
  const STEPS = [
    ['verify-ownership', 'PENDING', 'OWNERSHIP_VERIFIED'],
    ['verify-dns', 'OWNERSHIP_VERIFIED', 'DNS_OK'],
    ['check-ssl', 'DNS_OK', 'SSL_READY'],
  ] as const;
  for (const [step, from, to] of STEPS) {
    api.post(`/website/custom-domain/${step}`, (c) => {
      need(c.get('caller'), 'WEBSITE_EDIT');
      const site = own(c);
      // A step called out of turn is not refused: verify-dns during PENDING changes nothing and
      // answers the current state.
      if (service.settings.dnsRecordsExist && site.customDomain && site.domainStatus === from) {
        Object.assign(site, { domainStatus: to, sslProvisioned: to === 'SSL_READY' });
      }
      return c.json(view(site));
    });
  }
};
