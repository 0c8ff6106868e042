/*
 * Lets a business invite people by email, list its invitations, revoke them and send them again.
 * Creating one checks the role, the branch, existing members and open duplicates in turn, and only
 * then stores the invitation and mails its short code. Revoking and resending share one lookup,
 * which refuses invitations that were already accepted.
 */
import { z } from 'zod';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { pageOf } from '../engine/pages';
import { found, Refusal } from '../engine/refusal';
import type { Flow, Request, Service } from '../engine/service';
import { type Invitation, put, rowsOf } from '../state';
import { findAccount } from './credentials';
import { refuseHigherRole } from './teamAccess';

/**
 * The address is lower-cased here, so the exact comparison with earlier invitations also finds one
 * typed in capitals.
 */
const body = z.strictObject({
  email: z.email().toLowerCase(),
  roleId: z.string(),
  branchId: z.string().optional(),
  expiresInHours: z.number().int().positive(),
});

/** Without those that look like others: 0 and O, 1 and I. */
const CODE_SIGNS = 'ABCDEFGHJKLMNPQRSTUVWXYZ23456789';
const CODE_LENGTH = 8;

function newCode(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(CODE_LENGTH));
  // There are 32 signs and 256 divides evenly by 32, so each sign is equally likely. Byte 37
  // leaves 5 and gives F. A set whose size does not divide 256 would favour its first signs.
  return [...bytes].map((byte) => CODE_SIGNS[byte % CODE_SIGNS.length]).join('');
}

/** Invitations as the business sends them out. */
export const teamInvitations: Flow = (api, service) => {
  api.get('/invitations', (c) => {
    need(c.get('caller'), PERMISSIONS.INVITATIONS_VIEW);
    // Invitations can exist without an address; those are left out. `filter` makes a new array, so
    // reversing it does not disturb the stored order.
    const sent = rowsOf(service.state.invitations, c.get('caller').tenant.id)
      .filter(({ email }) => email !== null)
      .reverse();
    return c.json(pageOf(c, sent.map(invitationView)));
  });

  api.post('/invitations', async (c) => {
    const { tenant } = c.get('caller');
    need(c.get('caller'), PERMISSIONS.INVITATIONS_CREATE);
    const { email, roleId, branchId = null, expiresInHours } = await readBody(c, body);
    const role = service.state.roles.get(roleId);
    // A deleted role or one of another tenant is answered just like an unknown id.
    const isKnown = role?.tenantId === tenant.id && !role.deletedAt;
    const offered = found(isKnown ? role : null, 'el rol');
    refuseHigherRole(service.state, c.get('caller'), offered);
    const branch = service.state.branches.get(branchId ?? '');
    // Both sides must agree. A branch role without one of the tenant's branches is refused, and so
    // is a business-wide role that names one.
    if ((offered.scope === 'BRANCH') !== (branch?.tenantId === tenant.id)) {
      throw new Refusal(400, null, 'Sólo un rol por sucursal lleva sucursal, y la necesita.');
    }
    const account = findAccount(service.state, email);
    // An address without an account gives undefined here, which matches no member.
    if (rowsOf(service.state.members, tenant.id).some((one) => one.accountId === account?.id)) {
      throw new Refusal(409, 'EMAIL_ALREADY_REGISTERED', 'Ya trabaja en este negocio.');
    }
    const now = service.clock.now();
    // An invitation that expires exactly now no longer counts as open.
    const isOpen = (one: Invitation) =>
      !one.acceptedAt && !one.revokedAt && new Date(one.expiresAt) > now;
    // The same person may hold several open invitations, provided that the role or the branch
    // differs.
    const isSame = (one: Invitation) =>
      one.email === email && one.roleId === roleId && one.branchId === branchId;
    if (rowsOf(service.state.invitations, tenant.id).some((one) => isOpen(one) && isSame(one))) {
      throw new Refusal(409, null, 'Ya tiene una invitación pendiente con ese rol.');
    }
    // Hours to milliseconds: 48 hours add 172,800,000.
    const expiresAt = new Date(now.getTime() + expiresInHours * 3_600_000);
    const invitation = put(service.state.invitations, {
      id: newId(),
      tenantId: tenant.id,
      token: newId(),
      shortCode: newCode(),
      email,
      roleId,
      branchId,
      expiresAt: expiresAt.toISOString(),
      acceptedAt: null,
      revokedAt: null,
    });
    sendMail(service, invitation);
    return c.json(invitationView(invitation), 201);
  });

  // Refuses accepted invitations only. Revoked ones come through, and each caller decides what to
  // do with them.
  const openInvitation = (c: Request): Invitation => {
    const known = service.state.invitations.get(c.req.param('id') ?? '');
    const invitation = found(
      known?.tenantId === c.get('caller').tenant.id ? known : null,
      'la invitación',
    );
    if (invitation.acceptedAt) {
      throw new Refusal(409, 'INVITATION_ALREADY_ACCEPTED', 'La invitación ya fue aceptada.');
    }
    return invitation;
  };

  api.delete('/invitations/:id', (c) => {
    need(c.get('caller'), PERMISSIONS.INVITATIONS_REVOKE);
    // Revoking twice keeps the time of the first and answers 204 again.
    openInvitation(c).revokedAt ??= service.clock.iso();
    return c.body(null, 204);
  });

  api.post('/invitations/:id/resend', (c) => {
    need(c.get('caller'), PERMISSIONS.INVITATIONS_CREATE);
    const invitation = openInvitation(c);
    if (invitation.revokedAt) {
      throw new Refusal(410, 'INVITATION_REVOKED', 'La invitación fue anulada.');
    }
    sendMail(service, invitation);
    return c.json(invitationView(invitation));
  });
};

/**
 * Keeps the token out of answers, and leaves the `branchId` key out altogether when there is no
 * branch.
 */
const invitationView = ({ tenantId, token, branchId, ...invitation }: Invitation) => ({
  ...invitation,
  ...(branchId && { branchId }),
});

/**
 * The mail is only added to a list in the state. An invitation without an address adds nothing.
 */
function sendMail({ state }: Service, { email, shortCode }: Invitation): void {
  if (email) state.mails.push({ to: email, subject: 'Te invitaron al equipo', text: shortCode });
}
