/*
 * Opens, renews and ends sign-ins, and builds the answers that go with them. An 'account' sign-in
 * belongs to an account and a 'business' one to a member; enteredFrom links the second to the
 * account sign-in it came from. Opening stores a record, from which tokensOf makes the access
 * token and hands out the refresh token. Refreshing swaps the refresh token inside that same
 * record, so the sign-in keeps its id, and ending deletes the record.
 */
import { newId } from '../engine/ids';
import { Refusal } from '../engine/refusal';
import type { Caller, Request, Service } from '../engine/service';
import { newRefreshToken, signToken } from '../engine/tokens';
import { type Account, findIn, type Member, put, rowsOf, type SignIn, type State } from '../state';
import { defaultTaxRate } from './defaultTaxRate';
import { assignmentsOf, grantsOf, primaryRoleOf } from './teamAccess';

const byOwner = (state: State, accountId: string) =>
  [...state.members.values()].filter((member) => member.accountId === accountId);

/** The places where a person may work now. */
export const placesOf = (state: State, account: Account): Member[] =>
  byOwner(state, account.id).filter((member) => member.isActive);

function openSignIn(
  service: Service,
  { kind, ownerId, enteredFrom }: Pick<SignIn, 'kind' | 'ownerId' | 'enteredFrom'>,
  c: Request,
): SignIn {
  return put(service.state.signIns, {
    id: newId(),
    kind,
    ownerId,
    enteredFrom,
    refreshToken: newRefreshToken(),
    previousRefreshToken: null,
    createdAt: service.clock.iso(),
    userAgent: c.req.header('User-Agent') ?? null,
    deviceId: c.req.header('X-Device-Id') ?? null,
    ipAddress: c.env.incoming.socket.remoteAddress ?? null,
  });
}

function tokensOf(service: Service, signIn: SignIn) {
  // Both times are whole seconds: a clock at 1700000000500 ms gives an iat of 1700000000, and with
  // a lifetime of 900 the exp is 1700000900.
  const iat = Math.floor(service.clock.now().getTime() / 1000);
  const accessToken = signToken({
    kind: signIn.kind,
    sid: signIn.id,
    sub: signIn.ownerId,
    iat,
    exp: iat + service.settings.accessTokenSeconds,
  });
  return { accessToken, refreshToken: signIn.refreshToken };
}

/**
 * Joins the member with its account and main role. A missing account gives empty texts instead of
 * an error, and the trim removes the space left when one of the names is empty.
 */
export function userView(state: State, member: Member) {
  const account = state.accounts.get(member.accountId);
  const role = primaryRoleOf(state, member);
  return {
    id: member.id,
    tenantId: member.tenantId,
    email: account?.email ?? '',
    firstName: account?.firstName ?? '',
    lastName: account?.lastName ?? '',
    name: `${account?.firstName ?? ''} ${account?.lastName ?? ''}`.trim(),
    ...(account?.phone && { phone: account.phone }),
    userType: member.userType,
    isActive: member.isActive,
    hasPassword: Boolean(account?.password),
    ...(role && { primaryRoleName: role.name }),
    roleCount: assignmentsOf(state, member).length,
    createdAt: member.createdAt,
  };
}

function businessView(service: Service, signIn: SignIn, member: Member) {
  const tenant = service.state.tenants.get(member.tenantId);
  if (!tenant) throw new Refusal(404, 'TENANT_NOT_FOUND', 'El negocio no existe.');
  // Lists only the branches with a tax mode of their own, as a map from branch id to mode. The
  // others are absent, and the business's mode is sent beside it.
  const branchTaxModes = rowsOf(service.state.branches, tenant.id).flatMap((branch) =>
    branch.settings.taxMode ? [[branch.id, branch.settings.taxMode]] : [],
  );
  return {
    ...tokensOf(service, signIn),
    user: userView(service.state, member),
    effectivePermissions: grantsOf(service, member),
    inventoryMode: tenant.inventoryMode,
    features: tenant.features,
    purchaseOrderApprovalRequired: tenant.purchaseOrderApprovalRequired,
    taxRate: defaultTaxRate(service.state, tenant.id) ?? 0,
    taxMode: tenant.taxMode,
    branchTaxModes: Object.fromEntries(branchTaxModes),
    timeZone: tenant.timeZone,
  };
}

/**
 * The account sign-in of the request is used only when enteredFrom is left out. An explicit null
 * stays null, because defaults replace undefined alone.
 */
export function openBusiness(
  service: Service,
  member: Member,
  c: Request,
  enteredFrom: SignIn['enteredFrom'] = c.get('accountSignIn')?.id ?? null,
) {
  const signIn = openSignIn(service, { kind: 'business', ownerId: member.id, enteredFrom }, c);
  return businessView(service, signIn, member);
}

/** Ends sign-ins to businesses, and those to the account from which they could be entered again. */
export function endSignIns({ signIns }: State, ended: readonly SignIn[], current?: SignIn): void {
  for (const { id, enteredFrom } of ended) {
    signIns.delete(id);
    // Spares the account sign-in that the current one came from. If the current came from A and
    // the ended ones from A and B, only B is deleted; without a current one, both are.
    if (enteredFrom && enteredFrom !== current?.enteredFrom) signIns.delete(enteredFrom);
  }
}

/** With a new password only the device on which it was chosen stays signed in. */
export function endOtherDevices({ signIns, members }: State, { account, signIn }: Caller): void {
  for (const { id, kind, ownerId } of signIns.values()) {
    // A business sign-in names a member, so its account is found through that member. If the
    // member is gone this is undefined and the sign-in is left alone.
    const accountId = kind === 'account' ? ownerId : members.get(ownerId)?.accountId;
    // Two records make up the current device: the sign-in in use and the account sign-in from
    // which it was entered.
    const isCurrent = id === signIn.id || id === signIn.enteredFrom;
    if (accountId === account.id && !isCurrent) signIns.delete(id);
  }
}

export function accountProfile(state: State, account: Account) {
  return {
    account: {
      firstName: account.firstName,
      lastName: account.lastName,
      email: account.email,
      needsPhone: !account.phone,
    },
    businesses: placesOf(state, account).map((member) => ({
      tenantId: member.tenantId,
      name: state.tenants.get(member.tenantId)?.name ?? '',
      userType: member.userType,
    })),
  };
}

export function openAccount(service: Service, account: Account, c: Request) {
  const owner = { kind: 'account', ownerId: account.id, enteredFrom: null } as const;
  const signIn = openSignIn(service, owner, c);
  return { ...tokensOf(service, signIn), ...accountProfile(service.state, account) };
}

/** Gives the sign-in that a refresh token belongs to its next pair. */
function rotate(service: Service, kind: SignIn['kind'], refreshToken: string | undefined): SignIn {
  // The previous token is accepted as well, so a client that never received the answer to its last
  // refresh can try again with the token it still has.
  const signIn = findIn(
    service.state.signIns,
    (one) =>
      one.kind === kind &&
      (one.refreshToken === refreshToken || one.previousRefreshToken === refreshToken),
  );
  if (!signIn || !refreshToken) throw new Refusal(401, 'UNAUTHORIZED', 'Invalid refresh token');
  // Stores the token that was presented, whichever of the two it was. With R2 current and R1
  // previous, presenting R1 keeps R1 as previous and replaces R2, while presenting R2 retires R1.
  signIn.previousRefreshToken = refreshToken;
  signIn.refreshToken = newRefreshToken();
  return signIn;
}

/**
 * Builds the full answer again, so changes in permissions, features or taxes reach the client with
 * its next refresh. A member who is no longer active is refused here.
 */
export function refreshBusiness(service: Service, refreshToken: string | undefined) {
  const signIn = rotate(service, 'business', refreshToken);
  const member = service.state.members.get(signIn.ownerId);
  if (!member?.isActive) throw new Refusal(401, 'USER_INACTIVE', 'La cuenta está inactiva.');
  return businessView(service, signIn, member);
}

/**
 * Returns only the new pair, without the profile that openAccount adds.
 */
export function refreshAccount(service: Service, refreshToken: string | undefined) {
  return tokensOf(service, rotate(service, 'account', refreshToken));
}
