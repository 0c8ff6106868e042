/*
 * Manages who works in the business: listing, adding, changing, blocking, removing and signing
 * out. A person is split in two: the account holds the name, phone and email, and the member ties
 * that account to one business with a user type and an active flag. userView joins both for the
 * answers. Blocking and deleting share the same path: refuseLoss checks first, then sendHome ends
 * the shift and the sign-ins.
 */
import { z } from 'zod';
import { PERMISSIONS } from '@/core/permissions/permissionKeys';
import { need } from '../engine/access';
import { readBody } from '../engine/body';
import { newId } from '../engine/ids';
import { pageOf } from '../engine/pages';
import { found, Refusal } from '../engine/refusal';
import { searchText } from '../engine/searchText';
import type { Caller, Flow, Service } from '../engine/service';
import { type Account, type Member, put, rowsOf, type State } from '../state';
import { createPerson } from './businesses';
import { findAccount } from './credentials';
import { endSignIns, userView } from './sessions';
import { clockOut } from './staffShifts';
import { colleagueNamed, colleagueToChange } from './teamAccess';

const names = {
  firstName: z.string().min(1),
  lastName: z.string(),
  phone: z.string().nullish(),
};
const newUser = z.strictObject({ ...names, email: z.email(), userType: z.string() });
/**
 * Every field is optional here, and email is not among them, so a body that tries to change it is
 * refused.
 */
const changes = z.strictObject({ ...names, userType: z.string() }).partial();

/** The people of the business. */
export const users: Flow = (api, service) => {
  api.get('/users', (c) => {
    const { tenant } = c.get('caller');
    need(c.get('caller'), PERMISSIONS.USERS_VIEW);
    const search = searchText(c.req.query('search'));
    // The views are made before filtering, because name and email are read from them and not from
    // the member. Both sides of the comparison go through searchText, so they are compared in the
    // same form.
    const people = rowsOf(service.state.members, tenant.id)
      .map((member) => userView(service.state, member))
      .filter(({ name, email }) => searchText(`${name} ${email}`).includes(search));
    return c.json(pageOf(c, people));
  });

  api.post('/users', async (c) => {
    const { tenant } = c.get('caller');
    need(c.get('caller'), PERMISSIONS.USERS_CREATE);
    const { userType, ...person } = await readBody(c, newUser);
    // A known email reuses its account, and the name and phone in the body are then not applied. A
    // new account starts without a password.
    const account =
      findAccount(service.state, person.email) ??
      createPerson(service, {
        ...person,
        phone: person.phone ?? null,
        password: null,
        emailVerified: true,
      });
    // One account may work in several businesses but only once in each. A newly made account can't
    // match here.
    if (rowsOf(service.state.members, tenant.id).some((one) => one.accountId === account.id)) {
      throw new Refusal(409, 'EMAIL_ALREADY_REGISTERED', 'Ya trabaja en este negocio.');
    }
    const member = put(service.state.members, {
      id: newId(),
      tenantId: tenant.id,
      accountId: account.id,
      userType,
      branchIds: [],
      isActive: true,
      secondFactor: false,
      pin: null,
      createdAt: service.clock.iso(),
    });
    return c.json(userView(service.state, member), 201);
  });

  api.get('/users/:id', (c) => {
    const member = colleagueNamed(service, c);
    // People may look at themselves without the permission to view others.
    if (member.id !== c.get('caller').member.id) need(c.get('caller'), PERMISSIONS.USERS_VIEW);
    return c.json(userView(service.state, member));
  });

  api.patch('/users/:id', async (c) => {
    need(c.get('caller'), PERMISSIONS.USERS_EDIT);
    const member = colleagueToChange(service, c);
    // The user type goes to the member, everything else to the account, so a new name shows
    // wherever that account is used. Fields left out keep their value, while a phone sent as null
    // is cleared.
    const { userType = member.userType, ...person } = await readBody(c, changes);
    member.userType = userType;
    Object.assign(accountOf(service.state, member), person);
    return c.json(userView(service.state, member));
  });

  api.delete('/users/:id', (c) => {
    need(c.get('caller'), PERMISSIONS.USERS_DELETE);
    const member = colleagueToChange(service, c);
    // Comes before sendHome, so that a refused removal leaves shift and sign-ins as they were.
    refuseLoss(service.state, c.get('caller'), member);
    // Done while the member still exists, since shift and sign-ins are found through it.
    sendHome(service, member);
    service.state.members.delete(member.id);
    return c.body(null, 204);
  });

  api.patch('/users/:id/block', (c) => {
    need(c.get('caller'), PERMISSIONS.USERS_EDIT);
    const member = colleagueToChange(service, c);
    refuseLoss(service.state, c.get('caller'), member);
    member.isActive = false;
    sendHome(service, member);
    return c.json(userView(service.state, member));
  });

  api.patch('/users/:id/unblock', (c) => {
    need(c.get('caller'), PERMISSIONS.USERS_EDIT);
    const member = colleagueToChange(service, c);
    // Only the flag comes back: the shift and the sign-ins ended by the block stay ended, and the
    // person has to sign in again.
    member.isActive = true;
    return c.json(userView(service.state, member));
  });

  api.post('/users/:id/revoke-sessions', (c) => {
    need(c.get('caller'), PERMISSIONS.USERS_EDIT);
    return c.json({ revoked: signOut(service, colleagueToChange(service, c)) });
  });
};

const accountOf = (state: State, { accountId }: Member): Account =>
  found(state.accounts.get(accountId), 'a la persona');

/** Nobody shuts themselves out, and somebody stays who can let the others in. */
function refuseLoss(state: State, caller: Caller, member: Member): void {
  if (member.id === caller.member.id) {
    throw new Refusal(409, 'CANNOT_DEACTIVATE_SELF', 'No puedes quitarte el acceso.');
  }
  // Only active admins count. With two admins of whom one is blocked, the list has one entry:
  // removing that one is refused, removing the blocked one passes.
  const admins = rowsOf(state.members, member.tenantId).filter(
    ({ userType, isActive }) => userType === 'ADMIN' && isActive,
  );
  if (admins.length === 1 && admins[0] === member) {
    throw new Refusal(409, 'LAST_ADMIN_PROTECTED', 'Es el último administrador.');
  }
}

/** Nobody could end the shift of somebody who can't sign in any more. */
function sendHome(service: Service, member: Member): void {
  clockOut(service, member);
  signOut(service, member);
}

function signOut({ state }: Service, member: Member): number {
  // ownerId is compared only for the kind "business", where it is a member's id. The spread makes
  // a list of its own, so its length still holds after the sign-ins have ended.
  const open = [...state.signIns.values()].filter(
    ({ kind, ownerId }) => kind === 'business' && ownerId === member.id,
  );
  endSignIns(state, open);
  return open.length;
}
