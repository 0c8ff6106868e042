import type { PermissionKey } from '@/core/permissions/permissionKeys';
import type { Member } from '../state';
import { mayDo } from './access';
import { found, Refusal } from './refusal';
import type { Actor, Request } from './service';

export type Place = { tenantId: string; locationId?: string | null; branchId?: string | null };

export const worksIn = ({ branchIds }: Member, branchId: string): boolean =>
  branchIds === null || branchIds.includes(branchId);

type Reach = {
  /** People look at what they have in another branch of theirs, and go there to change it. */
  looks?: boolean;
  /** Whoever may do this does it in all branches. */
  everywhere?: PermissionKey;
};

/** A record of the branch in which somebody works at this moment. */
export function recordHere<T extends Place>(
  actor: Actor,
  record: T | undefined,
  what: string,
  { looks = false, everywhere }: Reach = {},
): T {
  const own = found(record?.tenantId === actor.tenant.id ? record : null, what);
  const place = own.branchId ?? own.locationId;
  if (!place || place === actor.branchId || (everywhere && mayDo(actor, everywhere))) return own;
  if (!worksIn(actor.member, place)) return found<T>(null, what);
  // A call that names no branch is about the record's own.
  if (looks || !actor.branchId) return own;
  throw new Refusal(409, null, `Para cambiar ${what}, entra a su sucursal.`);
}

/** The record that a request is about. */
export const recordAsked = <T extends Place>(
  c: Request,
  record: T | undefined,
  what: string,
  everywhere?: PermissionKey,
): T => recordHere(c.get('caller'), record, what, { looks: c.req.method === 'GET', everywhere });
