/*
 * Adds a record to the audit log after a request that changed something and succeeded. The
 * action's name is built from the path and the method alone, so flows needn't report anything
 * themselves. It relies on 'caller' being set by the time the answer is there.
 */
import type { MiddlewareHandler } from 'hono';
import type { AuditLog } from '../records/auditLogs';
import { put } from '../state';
import { API_ROOT } from './apiRoot';
import { newId } from './ids';
import type { Env, Request, Service } from './service';

/** What is written down, by the first part of its path. */
const SUBJECTS: Readonly<Record<string, string>> = {
  branches: 'BRANCH',
  categories: 'CATEGORY',
  customers: 'CUSTOMER',
  'gift-cards': 'GIFT_CARD',
  invitations: 'INVITATION',
  'inventory-items': 'INVENTORY_ITEM',
  loyalty: 'LOYALTY',
  'pos-orders': 'POS_ORDER',
  'pos-sessions': 'CASH_SESSION',
  printers: 'PRINTER',
  products: 'PRODUCT',
  reservations: 'RESERVATION',
  roles: 'ROLE',
  suppliers: 'SUPPLIER',
  'tax-rates': 'SETTINGS_TAX_RATE',
  'tenant-api-keys': 'API_KEY',
  'tenant-settings': 'SETTINGS',
  'tenant-website-config': 'WEBSITE',
  users: 'USER',
};
/**
 * GET is missing on purpose of the check below: a method without a verb is not written down.
 */
const VERBS: Readonly<Record<string, string>> = {
  POST: 'CREATE',
  PUT: 'UPDATE',
  PATCH: 'UPDATE',
  DELETE: 'DELETE',
};
/**
 * Last words of a path that name the deed themselves, so no verb is added.
 */
const STEPS = ['cancel', 'complete', 'restore', 'rotate', 'void'];
const ID = /^[\da-f]{8}-[\da-f-]{27}$/;
/** Neither an id nor the code of a gift card. */
const WORD = /^[a-z-]+$/;
/**
 * Matches anywhere in a field's name, in any case: "newPassword" is caught as well.
 */
const SECRET = /pin|password|token|secret|plaintext/i;

/** Writes down every change that somebody of a business made, without the secrets in it. */
export const auditTrail =
  (service: Service): MiddlewareHandler<Env> =>
  async (c, next) => {
    // The flow runs first, because only the status of its answer tells whether anything changed.
    await next();
    const verb = VERBS[c.req.method];
    const [resource = '', ...rest] = c.req.path.slice(API_ROOT.length + 1).split('/');
    const subject = SUBJECTS[resource];
    if (!verb || !subject || !c.res.ok) return;
    const names = rest.filter((part) => WORD.test(part));
    // POST pos-orders/<id>/cancel becomes POS_ORDER_CANCEL, as the step replaces the verb. POST
    // products/<id>/variants becomes PRODUCT_VARIANTS_CREATE.
    const words = STEPS.includes(names.at(-1) ?? '') ? names : [...names, verb];
    const { account, tenant } = c.get('caller');
    put(service.state.auditLogs, {
      id: newId(),
      tenantId: tenant.id,
      action: [subject, ...words].join('_').replaceAll('-', '_').toUpperCase(),
      entity: subject.toLowerCase(),
      entityId: rest.find((part) => ID.test(part)) ?? (await idOfAnswer(c)) ?? tenant.id,
      userName: `${account.firstName} ${account.lastName}`,
      userEmail: account.email,
      severity: severityOf(subject, words.at(-1)),
      createdAt: service.clock.iso(),
      ipAddress: '127.0.0.1',
      requestId: newId(),
      metadata: { method: c.req.method, body: await bodyOf(c) },
    });
  };

/**
 * Steps come in lower case from the path, verbs in upper case from VERBS. Whatever happens to an
 * API key is critical, even its creation.
 */
function severityOf(subject: string, step = ''): AuditLog['severity'] {
  if (subject === 'API_KEY') return 'critical';
  return ['DELETE', 'void', 'cancel'].includes(step) ? 'warn' : 'info';
}

const isJson = (type: string | null | undefined) => Boolean(type?.includes('json'));

/**
 * Reads a clone, since a body can be read only once and the client still needs it. An answer
 * without JSON, such as a 204, has no id.
 */
async function idOfAnswer({ res }: Request): Promise<string | undefined> {
  return isJson(res.headers.get('Content-Type')) ? (await res.clone().json())?.id : undefined;
}

/** Files are left out. */
async function bodyOf(c: Request): Promise<unknown> {
  if (!isJson(c.req.header('Content-Type'))) return null;
  const text = await c.req.text();
  // A reviver that returns undefined drops the field, at any depth.
  return text && JSON.parse(text, (name, value) => (SECRET.test(name) ? undefined : value));
}
