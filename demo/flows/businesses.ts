/*
 * Creates people, businesses and memberships in the shared state, and turns an open invitation
 * into a membership. An account is one person, and a member row ties that account to one tenant,
 * so the same person can work in several businesses. Someone joins either by opening a business,
 * which makes them its owner, or through an invitation. For the second way, findOpenInvitation has
 * to come before acceptInvitation, because the latter does not look again at expiry, revocation or
 * earlier acceptance.
 */
import { newId } from '../engine/ids';
import { Refusal } from '../engine/refusal';
import type { Service } from '../engine/service';
import { addPaymentMethods } from '../seed/catalog';
import { addRoles, userTypeOf } from '../seed/roles';
import { type Account, type Invitation, type Member, put, rowsOf } from '../state';
import { emailOfGoogleToken, findAccount } from './credentials';
import { giveRole, recordRole } from './teamAccess';

type NewPerson = Pick<
  Account,
  'email' | 'password' | 'firstName' | 'lastName' | 'phone' | 'emailVerified'
>;

export function createPerson({ state }: Service, person: NewPerson): Account {
  // findAccount trims and lower-cases what it is given, so the same address typed with capitals or
  // spaces is refused too.
  if (findAccount(state, person.email)) {
    throw new Refusal(409, 'EMAIL_ALREADY_REGISTERED', 'El correo ya está registrado.');
  }
  // The spread comes first so that the fields below win. The e-mail must be stored trimmed and in
  // lower case, because findAccount normalises only its argument and compares it with the stored
  // text as it is.
  return put(state.accounts, {
    ...person,
    id: newId(),
    email: person.email.trim().toLowerCase(),
    secondFactor: false,
    platformAdmin: false,
    failedAttempts: 0,
    lockedUntil: null,
  });
}

/** Google vouches for the e-mail, so whoever comes with it needs no password and no proof. */
export const enterWithGoogle = (
  service: Service,
  {
    idToken,
    firstName = '',
    lastName = '',
  }: { idToken: string; firstName?: string; lastName?: string },
): Account => {
  const email = emailOfGoogleToken(idToken);
  // A known account comes back unchanged, so the names passed in count only the first time
  // somebody enters.
  return (
    findAccount(service.state, email) ??
    createPerson(service, {
      email,
      password: null,
      firstName,
      lastName,
      phone: null,
      emailVerified: true,
    })
  );
};

export function openNewBusiness({ state, clock }: Service, owner: Account, name: string): Member {
  const tenant = put(state.tenants, {
    id: newId(),
    name: name.trim(),
    inventoryMode: 'CENTRALIZED',
    purchaseOrderApprovalRequired: false,
    taxMode: 'INCLUSIVE',
    timeZone: 'America/Santiago',
    features: [],
  });
  // Both seeds hang on the tenant's id, so the tenant row is made first.
  addRoles(state, tenant.id);
  addPaymentMethods(state, tenant.id);
  const member = put(state.members, {
    id: newId(),
    tenantId: tenant.id,
    accountId: owner.id,
    userType: 'ADMIN',
    branchIds: null,
    isActive: true,
    secondFactor: false,
    pin: null,
    createdAt: clock.iso(),
  });
  return recordRole(state, member, 'Dueño');
}

export function findOpenInvitation(
  { state, clock }: Service,
  matches: (invitation: Invitation) => boolean,
): Invitation {
  // The first match decides. The checks below run in a fixed order, so an invitation that was
  // accepted and has since passed its date is reported as accepted, not as expired.
  const invitation = [...state.invitations.values()].find(matches);
  if (!invitation) throw new Refusal(404, 'INVITATION_NOT_FOUND', 'La invitación no existe.');
  if (invitation.acceptedAt) {
    throw new Refusal(409, 'INVITATION_ALREADY_ACCEPTED', 'La invitación ya fue aceptada.');
  }
  if (invitation.revokedAt) {
    throw new Refusal(410, 'INVITATION_REVOKED', 'La invitación fue anulada.');
  }
  // The limit itself is already too late: an invitation that expires at 10:00:00 is refused at
  // exactly 10:00:00.
  if (new Date(invitation.expiresAt) <= clock.now()) {
    throw new Refusal(410, 'INVITATION_EXPIRED', 'La invitación expiró.');
  }
  return invitation;
}

export function acceptInvitation(
  { state, clock }: Service,
  invitation: Invitation,
  account: Account,
): Member {
  // An invitation without an e-mail can be taken by whichever account presents it.
  if (invitation.email && invitation.email !== account.email) {
    throw new Refusal(403, 'INVITATION_EMAIL_MISMATCH', 'La invitación es para otro correo.');
  }
  // One account has at most one membership in a business. An inactive member counts as well, since
  // isActive is not looked at.
  if (rowsOf(state.members, invitation.tenantId).some((one) => one.accountId === account.id)) {
    throw new Refusal(409, 'INVITATION_ALREADY_ACCEPTED', 'Ya trabajas en este negocio.');
  }
  const role = state.roles.get(invitation.roleId);
  if (!role || role.deletedAt) {
    throw new Refusal(410, 'INVITATION_ROLE_UNAVAILABLE', 'El rol ya no existe.');
  }
  // Nothing is written until every refusal above has been passed, so a failed attempt leaves the
  // invitation open.
  invitation.acceptedAt = clock.iso();
  const member = put(state.members, {
    id: newId(),
    tenantId: invitation.tenantId,
    accountId: account.id,
    userType: userTypeOf([role]),
    branchIds: invitation.branchId ? [invitation.branchId] : null,
    isActive: true,
    secondFactor: false,
    pin: null,
    createdAt: clock.iso(),
  });
  giveRole(state, member, role, invitation.branchId);
  return member;
}
